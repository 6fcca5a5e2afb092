#pragma once

#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "palette.h"

// Pixels, premultiplied RGBA with the top row first, and where they lie on the drawing board.
struct Picture {
    int x = 0, y = 0, width = 0, height = 0;
    std::vector<unsigned char> pixels;
};

// Turns the simple shapes of part files into finished drawings. A part is an SVG whose groups carry the id of the layer
// that they belong to. Its shapes say what they are painted with, and everything that makes the style follows from
// that: an outline, light from the upper left, shade at the lower right.
//
//     <g id="hat"><path paint="main" d="…"/><circle paint="trim+" line="0" shade="0" …/></g>
//
// line: width of the outline (4; 0: none); shade: depth of the shading (1; 0: flat). Shapes without paint stay as they
// are.
class Drawing {
public:
    explicit Drawing(const Palette& palette) : palette_(palette) {}

    void Add(const pugi::xml_document& part);
    bool Has(const std::string& layer) const { return layers_.contains(layer); }
    // What a layer consists of, as SVG.
    const std::string& Source(const std::string& layer) const { return layers_.at(layer); }
    // Empty when nothing was painted.
    Picture Render(const std::string& layer, int boardWidth, int boardHeight, double scale) const;

private:
    void Convert(const pugi::xml_node& from, std::string& to);
    void Paint(const pugi::xml_node& shape, std::string& to);

    const Palette& palette_;
    std::map<std::string, std::string> layers_;
    int clips_ = 0;
};
