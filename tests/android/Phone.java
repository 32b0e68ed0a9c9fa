package com.quillet.grubwick;

import java.awt.image.BufferedImage;
import java.io.File;
import java.io.IOException;
import javax.imageio.ImageIO;

/// Stands in for a phone's screen and clock.
class Phone {
    static {
        System.loadLibrary("bridge_probe");
    }

    static final int width = 1280, height = 720;
    private static long now = 0;

    /// Makes an off-screen context current, in place of the last one.
    static void makeContext() { makeContext(width, height); }
    /// What was drawn, as RGB, the top row first.
    static int[] picture() { return picture(width, height); }

    /// Frames of four steps at most. False as soon as the game has quit.
    static boolean play(double seconds) {
        for (long steps = Math.round(seconds * 60); steps > 0; steps -= 4) {
            now += Math.min(steps, 4) * 1_000_000_000L / 60;
            if (!Engine.frame(now))
                return false;
        }
        return true;
    }

    static void savePicture(String file) throws IOException {
        BufferedImage image = new BufferedImage(width, height, BufferedImage.TYPE_INT_RGB);
        image.setRGB(0, 0, width, height, picture(), 0, width);
        ImageIO.write(image, "png", new File(file));
    }

    private static native void makeContext(int width, int height);
    private static native int[] picture(int width, int height);
}
