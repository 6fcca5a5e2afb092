#pragma once

#include <map>
#include <string>

// The colours of one figure, by their roles: skin, hair, main, trim, …
class Palette {
public:
    struct Tone {
        float r, g, b;
    };

    void Set(const std::string& role, const std::string& hex);

    // "hair", or with signs for darker and lighter tones: "hair-", "hair--", "hair+". Also "#RRGGBB". As SVG writes it.
    std::string Color(const std::string& paint) const;
    // What surrounds a shape of this paint.
    std::string Outline(const std::string& paint) const;

private:
    Tone Find(const std::string& paint) const;

    std::map<std::string, Tone> tones_;
};
