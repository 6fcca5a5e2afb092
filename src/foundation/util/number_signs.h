#pragma once

namespace foundation {

// What stands between the digits of a number that people read: 1,500.5 in English, 1.500,5 in German.
struct NumberSigns {
    char Group = ',';
    char Decimal = '.';

    // Those of the format N, as in "{0:N0}". They follow the language of the game's texts; all other formats are the
    // same everywhere.
    static NumberSigns Current();
    static void SetCurrent(NumberSigns signs);
};

}  // namespace foundation
