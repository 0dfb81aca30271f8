/*
 * Reads places and edge widths from templates, trying a single number first.
 */
#include "engine/ui/Align.h"

#include "engine/base/Format.h"

bool readField(const FieldSource& source, Align& field) {
    if (auto number = readInt(source.text())) {
        if (*number < 0 || *number > 8) return false;
        field = Align(*number);
        return true;
    }
    return detail::readEnum(source.text(), field, std::make_integer_sequence<int, 9>());
}

bool readField(const FieldSource& source, Edges& field) {
    vec4 four;
    vec2 two;
    float one;
    if (readField(source, one)) return field = one, true;
    if (readField(source, four)) return field = four, true;
    if (!readField(source, two)) return false;
    // The numbers 3 and 12 give left 3, bottom 12, right 3 and top 12.
    field = vec4(two, two);
    return true;
}
