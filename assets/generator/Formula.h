#pragma once

#include <map>
#include <string>
#include <string_view>

/// The names that a drawing's values may use. Numbers are used in formulas, texts stand for colours.
struct Scope {
    std::map<std::string, double, std::less<>> numbers;
    std::map<std::string, std::string, std::less<>> texts;
};

/// Works out "w/2+10*sin(i*45)". Throws std::runtime_error on what it cannot read.
double evaluate(std::string_view formula, const Scope& scope);

/// Replaces every {formula} in a text by its value.
std::string fillIn(std::string_view text, const Scope& scope);

/// A number as people write it: no trailing zeros.
std::string plain(double number);
