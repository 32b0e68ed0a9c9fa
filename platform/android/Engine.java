package com.quillet.grubwick;

/// What an application calls to play the game. Nonsense is logged under the tag "Host" and changes nothing.
public final class Engine {
    static {
        System.loadLibrary("grubwick");
    }

    private Engine() {}

    // On the thread whose context is current: OpenGL ES 2 with 8 stencil bits.

    /// False when the game cannot start. In a process where it has run before, it goes on, on this surface.
    public static native boolean start(String assetFolder, String dataFolder, int width, int height);
    /// The context was made anew, and what the old one held is gone.
    public static native void renewContext();
    /// Plays up to that time (System.nanoTime) and draws. False when the game has quit, or has not started.
    public static native boolean frame(long nanoseconds);

    // On any thread; heard in the next step. Pixels from the upper left.

    public static native void touchDown(int finger, float x, float y);
    public static native void touchMove(int finger, float x, float y);
    public static native void touchUp(int finger, float x, float y);
    public static native void touchCancel(int finger);
    /// In m/s² with the sensor's sign, turned to the surface's axes: x to the right, y up.
    public static native void accelerate(float x, float y);
    /// The back key was released.
    public static native void pressBack();

    // On any thread; done when they return.

    public static native void enterBackground();
    public static native void enterForeground();
}
