package com.quillet.grubwick;

/// Looks into the running game.
class Probe {
    static {
        System.loadLibrary("bridge_probe");
    }

    static native String scene();
    static native int stored(String key);
    /// In pixels from the upper left: the middle of the front-most text, or of a picture in the scene. Null for none.
    static native float[] place(String textOrPicture);

    static native void listen();
    /// The outcomes of purchases and posts that were announced since it was last asked.
    static native String posted();
    /// Makes the game call Java.
    static native void request(int number);
    static native String price(int index);
}
