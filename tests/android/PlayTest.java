package com.quillet.grubwick;

import static com.quillet.grubwick.Check.expect;
import static com.quillet.grubwick.Phone.height;
import static com.quillet.grubwick.Phone.play;
import static com.quillet.grubwick.Phone.width;

import android.util.Log;
import java.lang.management.ManagementFactory;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.List;
import java.util.concurrent.CompletableFuture;

/// Plays through the natives alone; the probe only looks. The first run has a process of its own, which is killed.
/// With GRUBWICK_PICTURE=FILE it leaves a picture of the level.
public class PlayTest {
    static final int coinsForSale = 9, brainsForSale = 11;
    static final int shake = 60;                // pixels that a bad drop may move the jar
    static String assets, data;

    public static void main(String[] arguments) throws Exception {
        assets = arguments[0];
        data = arguments[1];
        if (arguments.length > 2) {
            firstRun();
            return;
        }
        List<String> command = new ArrayList<>(List.of(ProcessHandle.current().info().command().get()));
        command.addAll(ManagementFactory.getRuntimeMXBean().getInputArguments());
        command.addAll(List.of("-cp", System.getProperty("java.class.path"), PlayTest.class.getName(), assets, data, "first"));
        final int killed = 128 + 9;
        expect("End of the first run", new ProcessBuilder(command).inheritIO().start().waitFor(), killed);
        secondRun();
    }

    static void firstRun() throws Exception {
        callTooEarly();
        startWithNonsense();
        expect("Start", Engine.start(assets, data, width, height), true);
        expectLogged(() -> Engine.touchMove(7, 1, 1), "Refused touch: finger 7 is not down");
        expectLogged(() -> Engine.accelerate(Float.NaN, 0), "Refused acceleration: not a number");
        expectLogged(() -> onAnotherThread(() -> Engine.frame(0)), "Refused frame: no GL context is current");
        goIntoTheLevel();
        steerTheJar();
        if (System.getenv("GRUBWICK_PICTURE") != null)
            Phone.savePicture(System.getenv("GRUBWICK_PICTURE"));
        pause();
        loseTheContext();

        onAnotherThread(Engine::enterBackground);
        onAnotherThread(() -> THEIAPWrapper.onPurchaseSuccess(coinsForSale));
        new ProcessBuilder("sh", "-c", "kill -KILL " + ProcessHandle.current().pid()).start().waitFor();
    }

    static void secondRun() throws Exception {
        Class.forName(Engine.class.getName());
        THEIAPWrapper.onPurchaseSuccess(brainsForSale);
        Phone.makeContext();
        expect("Start", Engine.start(assets, data, width, height), true);
        expect("Brains paid before the start", Probe.stored("TotalBrainCount"), 215);
        play(1.5);
        expect("Scene", Probe.scene(), "GVMainMenu");
        expect("Lives", Probe.stored("RemainingLives"), 4);
        expect("Coins", Probe.stored("TotalCoinCount"), 5030);
        expect("Brains", Probe.stored("TotalBrainCount"), 215);

        Engine.pressBack();
        expect("Goes on after the back key on the title", play(0.1), false);
        // The process outlives its activity.
        Engine.enterBackground();
        Engine.enterForeground();
        Phone.makeContext();
        expect("Start of the next activity", Engine.start(assets, data, width, height), true);
        tap("Play");
        expect("Scene", Probe.scene(), "GVMainMenuMap");
        expect("Lives", Probe.stored("RemainingLives"), 4);
    }

    static void callTooEarly() {
        Runnable[] calls = {
            () -> expect("Frame", Engine.frame(0), false), Engine::renewContext, () -> Engine.touchDown(0, 1, 1),
            () -> Engine.touchMove(0, 1, 1), () -> Engine.touchUp(0, 1, 1), () -> Engine.touchCancel(0),
            () -> Engine.accelerate(1, 1), Engine::pressBack,
        };
        for (Runnable call : calls)
            expectLogged(call, "the game has not started");
        expectLogged(Engine::enterBackground, "Kept until the start");
        expectLogged(Engine::enterForeground, "Kept until the start");
    }

    static void startWithNonsense() {
        expectNoStart(assets, data, width, height, "no GL context");
        Phone.makeContext();
        expectNoStart(assets, data, 0, height, "no surface has 0 x");
        expectNoStart(assets, data, width, Integer.MAX_VALUE, "no surface has");
        expectNoStart(assets + "/none", data, width, height, "no folder");
        expectNoStart(assets, data + "/none", width, height, "no folder");
        expectNoStart(null, null, width, height, "no folder");
        expectNoStart(assets, "/proc", width, height, "no settings");
    }

    static void goIntoTheLevel() {
        expect("Scene", Probe.scene(), "VideoScene");
        tap("Skip");
        expect("Scene", Probe.scene(), "GVMainMenu");
        play(1.5);
        tap("Play");
        tap("Skip");
        expect("Scene", Probe.scene(), "GVMainMenuMap");
        play(1.7);
        tap(0.22f * width, 0.57f * height);
        play(3);
        expect("Scene", Probe.scene(), "Level2");
        tap("Play");
        play(3);
    }

    /// How far the jar goes to the right while the sensor reads that.
    static float slide(float reading) {
        onAnotherThread(() -> Engine.accelerate(reading, 0));
        play(0.1);
        float before = Probe.place("Level2-jar.png")[0];
        play(0.3);
        return Probe.place("Level2-jar.png")[0] - before;
    }

    static void steerTheJar() {
        // With its left side down, a phone's sensor points to the right.
        expect("The jar goes left", slide(3) < -100, true);
        expect("The jar goes right", slide(-3) > 100, true);
        expect("The jar stays on a level phone", Math.abs(slide(0)) < shake, true);
        expect("The frame is a picture", Arrays.stream(Phone.picture()).distinct().count() > 200, true);
    }

    static void pause() {
        expect("Paused", Probe.place("Resume") != null, false);
        onAnotherThread(Engine::pressBack);
        play(1);
        expect("Paused", Probe.place("Resume") != null, true);
        expect("The jar stays in the pause", Math.abs(slide(3)) < shake, true);
    }

    static void loseTheContext() {
        Engine.enterBackground();
        int[] before = Phone.picture();
        Phone.makeContext();
        Engine.renewContext();
        play(0.1);
        expect("The new context shows the same", Arrays.equals(Phone.picture(), before), true);
        Engine.enterForeground();
        tap("Resume");
        expect("The jar goes on", slide(3) < -100, true);
    }

    static void tap(String text) {
        float[] place = Probe.place(text);
        expect(text + " shows", place != null, true);
        tap(place[0], place[1]);
    }

    static void tap(float x, float y) {
        onAnotherThread(() -> Engine.touchDown(3, x, y));
        play(0.05);
        onAnotherThread(() -> Engine.touchUp(3, x, y));
        play(0.3);
    }

    static void expectNoStart(String assets, String data, int width, int height, String reason) {
        expectLogged(() -> expect("Start", Engine.start(assets, data, width, height), false), reason);
    }

    static void expectLogged(Runnable call, String words) {
        Log.last = "";
        call.run();
        expect("\"" + Log.last + "\" tells \"" + words + "\"", Log.last.contains(words), true);
    }

    static void onAnotherThread(Runnable work) {
        CompletableFuture.runAsync(work, task -> new Thread(task).start()).join();
    }
}
