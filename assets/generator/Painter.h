#pragma once

#include "Paint.h"

#include <memory>

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

Surface newSurface(int width, int height);
/// Draws a picture of the tables.
Surface drawPicture(const Tables& tables, const Picture& picture);
/// Draws a shape once, to find mistakes in those that nothing uses yet.
void checkShape(const Tables& tables, const Entry& shape);

/// Carries out drawing commands. x runs to the right and y down, in pixels.
class Painter {
public:
    Painter(const Tables& tables, cairo_surface_t* surface);
    ~Painter() { cairo_destroy(cairo); }
    Painter(const Painter&) = delete;

    void run(const Entry& entry, const Scope& scope);

private:
    struct Arguments;

    void run(const Command& command, std::vector<std::string> words, Scope& scope);
    void use(Arguments& arguments);
    void text(Arguments& arguments);
    void blur(double distance);
    bool tracePath(const std::string& name, Arguments& arguments);
    void fill(const Paint& paint, Arguments& arguments);
    void stroke(const Paint& paint, double width, bool isOutlined, Arguments& arguments);

    const Tables& tables;
    cairo_t* cairo;
    double pen = 3;                     ///< width of outlines
    int depth = 0;                      ///< of shapes within shapes
};
