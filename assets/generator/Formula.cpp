/*
 * Evaluates arithmetic formulas while reading them, without building a tree. A Reader eats its
 * text from the front: sum() calls product(), product() calls factor(), and factor() goes back to
 * sum() for brackets, which gives * and / precedence over + and -. Any error is thrown from where
 * it is found, with the whole formula in its message. fillIn() runs this for each {formula} in a
 * longer text and puts the result in through plain().
 */
#include "Formula.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <vector>

namespace {

constexpr double radians = M_PI / 180;

/// Always the same number from 0 to 1 for the same seed, without a visible pattern.
double scatter(double seed)
{
    // Seeds count in steps of a thousandth: 0.0001 and 0.0002 give the same number. The unsigned
    // arithmetic wraps around on purpose, so negative seeds work as well.
    auto bits = static_cast<uint32_t>(static_cast<int64_t>(seed * 1000)) * 2654435761u + 97;
    bits ^= bits >> 15;
    bits *= 2246822519u;
    bits ^= bits >> 13;
    // Divided by 2 to the power of 32, so 0 can come out but 1 cannot.
    return bits / 4294967296.0;
}

class Reader {
public:
    Reader(std::string_view formula, const Scope& scope) : text(formula), rest(formula), scope(scope) {}

    double whole()
    {
        const double value = sum();
        // What sum() leaves over is an error. Blanks are not skipped, so "1 + 2" stops after the
        // 1.
        if (!rest.empty())
            fail("unexpected \"" + std::string(rest) + "\"");
        return value;
    }

private:
    [[noreturn]] void fail(const std::string& what) const
    {
        throw std::runtime_error(what + " in \"" + std::string(text) + "\"");
    }

    bool take(char sign)
    {
        if (rest.empty() || rest.front() != sign)
            return false;
        rest.remove_prefix(1);
        return true;
    }

    double sum()
    {
        double value = product();
        for (;;) {
            // The loop works from left to right: 10-3-2 is 7-2, not 10-1.
            if (take('+'))
                value += product();
            else if (take('-'))
                value -= product();
            else
                return value;
        }
    }

    double product()
    {
        double value = factor();
        for (;;) {
            if (take('*'))
                value *= factor();
            else if (take('/'))
                value /= factor();
            else
                return value;
        }
    }

    double factor()
    {
        // The sign binds to the next factor only, which also allows 2*-3 and --1.
        if (take('-'))
            return -factor();
        if (take('(')) {
            const double value = sum();
            if (!take(')'))
                fail("missing \")\"");
            return value;
        }
        if (rest.empty())
            fail("a number is missing");
        if (std::isdigit(static_cast<unsigned char>(rest.front())) || rest.front() == '.')
            return number();
        return named();
    }

    double number()
    {
        // Only digits and points belong to a number; an exponent does not, so "1e5" reads 1 and
        // fails at the "e5".
        const std::string digits(rest.substr(0, rest.find_first_not_of("0123456789.")));
        rest.remove_prefix(digits.size());
        return std::strtod(digits.c_str(), nullptr);
    }

    double named()
    {
        const auto isLetter = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
        const auto end = std::find_if_not(rest.begin(), rest.end(), isLetter);
        const std::string name(rest.begin(), end);
        if (name.empty())
            fail("unexpected \"" + std::string(rest) + "\"");
        rest.remove_prefix(name.size());
        // A bracket right behind the name makes it a function, so a number in the scope may share
        // a function's name.
        if (take('('))
            return call(name);
        const auto found = scope.numbers.find(name);
        if (found == scope.numbers.end())
            fail("unknown name \"" + name + "\"");
        return found->second;
    }

    double call(const std::string& name)
    {
        std::vector<double> values = {sum()};
        while (take(','))
            values.push_back(sum());
        if (!take(')'))
            fail("missing \")\"");
        const double a = values.front(), b = values.back();
        if (values.size() == 1) {
            if (name == "sin") return std::sin(a * radians);
            if (name == "cos") return std::cos(a * radians);
            if (name == "abs") return std::abs(a);
            if (name == "floor") return std::floor(a);
            if (name == "rnd") return scatter(a);
        }
        if (values.size() == 2) {
            if (name == "min") return std::min(a, b);
            if (name == "max") return std::max(a, b);
            // Takes the sign of b, unlike std::fmod: mod(-1,4) is -1 - 4 * -1 = 3.
            if (name == "mod") return a - b * std::floor(a / b);
        }
        fail("no function \"" + name + "\" with " + std::to_string(values.size()) + " values");
    }

    std::string_view text;
    // Shrinks as signs are taken, while `text` stays whole for the messages. Both only view the
    // caller's string.
    std::string_view rest;
    const Scope& scope;
};

}

double evaluate(std::string_view formula, const Scope& scope)
{
    return Reader(formula, scope).whole();
}

std::string fillIn(std::string_view text, const Scope& scope)
{
    std::string result;
    while (!text.empty()) {
        const size_t open = text.find('{');
        const size_t close = text.find('}', open);
        // Without a "{" the search for "}" starts at npos and finds nothing either, so this covers
        // both cases. The remaining text is kept as it stands.
        if (close == std::string_view::npos)
            return result.append(text);
        result.append(text.substr(0, open));
        result += plain(evaluate(text.substr(open + 1, close - open - 1), scope));
        text.remove_prefix(close + 1);
    }
    return result;
}

std::string plain(double number)
{
    char digits[40];
    // Six significant digits: 2.50 becomes "2.5", and from a million on an exponent appears.
    std::snprintf(digits, sizeof digits, "%.6g", number);
    return digits;
}
