package com.quillet.grubwick;

import static com.quillet.grubwick.Check.expect;

import android.util.Log;

/// Loads the game's library as the application does, and talks to it in both directions.
public class BridgeTest {
    static void expectAnswer(Runnable callback, String expected) {
        callback.run();
        expect("Answer", Probe.posted(), expected);
    }

    public static void main(String[] folders) throws Exception {
        Class.forName(Engine.class.getName());
        expect("Log", Log.last, "main: The library is loaded");
        Phone.makeContext();
        expect("Start", Engine.start(folders[0], folders[1], Phone.width, Phone.height), true);
        Probe.listen();

        String[] requests = {
            "purchaseItemAtIndex 9", "restoreItemAtIndex 8", "shareOnFB Olé a.png 5", "shareOnFBCapacity Olé a.png",
            "shareOnTW Olé a.png", "", "connectGoogleApiClient", "showLeaderBoard", "sendScoreUpdate Main_ 3",
        };
        for (int number = 0; number < requests.length; ++number) {
            Check.heard = "";
            Probe.request(number);
            expect("Request " + number, Check.heard, requests[number]);
        }
        expect("Price", Probe.price(9), "4,99 €");
        expect("No price", Probe.price(0), "");

        expectAnswer(() -> THEIAPWrapper.onPurchaseSuccess(9), "ItemBought 10");
        expect("Coins", Probe.stored("TotalCoinCount"), 5030);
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

        // Four threads pay while the frames go on.
        Thread[] buyers = new Thread[4];
        for (int i = 0; i < buyers.length; ++i) {
            buyers[i] = new Thread(() -> {
                for (int purchase = 0; purchase < 200; ++purchase)
                    THEIAPWrapper.onPurchaseSuccess(11);
            });
            buyers[i].start();
        }
        for (Thread buyer : buyers)
            while (buyer.isAlive())
                Phone.play(0.02);
        Phone.play(0.02);
        expect("Brains", Probe.stored("TotalBrainCount"), 15 + 800 * 200);
        expect("Announced", Probe.posted(), "ItemBought 12".repeat(800));
    }
}
