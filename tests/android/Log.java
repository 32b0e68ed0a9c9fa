package android.util;

/// Stands in for the phone's log.
public class Log {
    public static volatile String last = "";

    public static int i(String tag, String text) {
        last = tag + ": " + text;
        return 0;
    }
}
