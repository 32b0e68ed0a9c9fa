package com.quillet.grubwick;

/// What the tests share.
class Check {
    /// What the game last called.
    static String heard = "";

    static void expect(String what, Object found, Object expected) {
        if (!expected.equals(found))
            throw new AssertionError(what + ": found \"" + found + "\", expected \"" + expected + "\"");
    }
}
