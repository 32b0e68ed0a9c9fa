package com.quillet.grubwick;

/// Stands in for the application's class that sells.
class THEIAPWrapper {
    static native void onPurchaseSuccess(int index);
    static native void onPurchaseFailed(int reason);

    static void purchaseItemAtIndex(int index) { Check.heard = "purchaseItemAtIndex " + index; }
    static void restoreItemAtIndex(int index) { Check.heard = "restoreItemAtIndex " + index; }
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

    static void shareOnFB(String message, String image, int extra) { Check.heard = "shareOnFB " + message + " " + image + " " + extra; }
    static void shareOnFBCapacity(String message, String image) { Check.heard = "shareOnFBCapacity " + message + " " + image; }
    static void shareOnTW(String message, String image) { Check.heard = "shareOnTW " + message + " " + image; }
    static void shareOnTWCapacity(String message, String image) { throw new IllegalStateException("No account"); }
    static void connectGoogleApiClient() { Check.heard = "connectGoogleApiClient"; }
    static void showLeaderBoard() { Check.heard = "showLeaderBoard"; }
    static void sendScoreUpdate(String board, int score) { Check.heard = "sendScoreUpdate " + board + " " + score; }
}
