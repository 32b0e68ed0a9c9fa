package com.quillet.grubwick;

import android.util.Log;

/// Stands in for the application's class that sells.
class THEIAPWrapper {
    static native void onPurchaseSuccess(int index);
    static native void onPurchaseFailed(int reason);

    static void purchaseItemAtIndex(int index) { BridgeTest.heard = "purchaseItemAtIndex " + index; }
    static void restoreItemAtIndex(int index) { BridgeTest.heard = "restoreItemAtIndex " + index; }
    static String checkLocalizedPrice(int index) { return index == 9 ? "4,99 €" : null; }
}

/// Stands in for the application's activity.
class GrubwickActivity {
    static native void onPostSuccessFB(int unread);
    static native void onPostFailedFB(int unread);
    static native void onPostSuccessTW(int unread);
    static native void onPostFailedTW(int unread);
    static native void onPostSuccessFBCapacity(int unread);
    static native void onPostFailedFBCapacity(int unread);
    static native void onPostSuccessTWCapacity(int unread);
    static native void onPostFailedTWCapacity(int unread);
    static native void setGoogleLogInStatus(int unread);

    static void shareOnFB(String message, String image, int extra) { BridgeTest.heard = "shareOnFB " + message + " " + image + " " + extra; }
    static void shareOnFBCapacity(String message, String image) { BridgeTest.heard = "shareOnFBCapacity " + message + " " + image; }
    static void shareOnTW(String message, String image) { BridgeTest.heard = "shareOnTW " + message + " " + image; }
    static void shareOnTWCapacity(String message, String image) { throw new IllegalStateException("No account"); }
    static void connectGoogleApiClient() { BridgeTest.heard = "connectGoogleApiClient"; }
    static void showLeaderBoard() { BridgeTest.heard = "showLeaderBoard"; }
    static void sendScoreUpdate(String board, int score) { BridgeTest.heard = "sendScoreUpdate " + board + " " + score; }
}

/// Loads the game's library as the application does, and talks to it in both directions.
public class BridgeTest {
    static native void start();
    static native void step();
    static native void request(int number);
    static native String price(int index);
    static native int coins();
    static native String posted();

    /// What the game last called.
    static String heard = "";
    static boolean failed = false;

    static void expect(String what, Object found, Object expected) {
        if (expected.equals(found))
            return;
        System.out.println(what + ": found \"" + found + "\", expected \"" + expected + "\"");
        failed = true;
    }

    static void expectAnswer(Runnable callback, String expected) {
        callback.run();
        expect("Answer", posted(), expected);
    }

    public static void main(String[] arguments) throws InterruptedException {
        System.loadLibrary("grubwick");
        expect("Log", Log.last, "main: The library is loaded");
        System.loadLibrary("bridge_probe");
        start();

        String[] requests = {
            "purchaseItemAtIndex 9", "restoreItemAtIndex 8", "shareOnFB Olé a.png 5", "shareOnFBCapacity Olé a.png",
            "shareOnTW Olé a.png", "", "connectGoogleApiClient", "showLeaderBoard", "sendScoreUpdate Main_ 3",
        };
        for (int number = 0; number < requests.length; ++number) {
            heard = "";
            request(number);
            expect("Request " + number, heard, requests[number]);
        }
        expect("Price", price(9), "4,99 €");
        expect("No price", price(0), "");

        expectAnswer(() -> THEIAPWrapper.onPurchaseSuccess(9), "ItemBought 10");
        expect("Coins", coins(), 5030);
        expect("Log", Log.last, "Debugging Social Bridge: Inside Java_com_quillet_grubwick_THEIAPWrapper_onPurchaseSuccess()");
        expectAnswer(() -> THEIAPWrapper.onPurchaseFailed(1), "ItemBought 0");
        expectAnswer(() -> GrubwickActivity.onPostSuccessFB(0), "Facebook_Post 1");
        expectAnswer(() -> GrubwickActivity.onPostFailedFB(0), "Facebook_Post 0");
        expectAnswer(() -> GrubwickActivity.onPostSuccessTW(0), "Twitter_Post 1");
        expectAnswer(() -> GrubwickActivity.onPostFailedTW(0), "Twitter_Post 0");
        expectAnswer(() -> GrubwickActivity.onPostSuccessFBCapacity(0), "Facebook_Post_Capacity 1");
        expectAnswer(() -> GrubwickActivity.onPostFailedFBCapacity(0), "Facebook_Post_Capacity 0");
        expectAnswer(() -> GrubwickActivity.onPostSuccessTWCapacity(0), "Twitter_Post_Capacity 1");
        expectAnswer(() -> GrubwickActivity.onPostFailedTWCapacity(0), "Twitter_Post_Capacity 0");
        expectAnswer(() -> GrubwickActivity.setGoogleLogInStatus(1), "");

        Thread other = new Thread(() -> THEIAPWrapper.onPurchaseSuccess(9));
        other.start();
        other.join();
        expect("Coins before the next step", coins(), 5030);
        step();
        expect("Coins after it", coins(), 10030);

        System.exit(failed ? 1 : 0);
    }
}
