#include "engine/text/MarkedLetters.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

struct MarkRow {
    char32_t mark;
    std::u32string_view letters;  ///< in pairs: marked, plain
};
constexpr MarkRow MARKS[] = {
    {U'\u0300', U"ÀAÈEÌIÒOÙUàaèeìiòoùu"},
    {U'\u0301', U"ÁAÉEÍIÓOÚUÝYáaéeíióoúuýyĆCćcĹLĺlŃNńnŔRŕrŚSśsŹZźz"},
    {U'\u0302', U"ÂAÊEÎIÔOÛUâaêeîiôoûuĈCĉcĜGĝgĤHĥhĴJĵjŜSŝsŴWŵwŶYŷy"},
    {U'\u0303', U"ÃAÑNÕOãañnõoĨIĩiŨUũu"},
    {U'\u0304', U"ĀAāaĒEēeĪIīiŌOōoŪUūu"},
    {U'\u0306', U"ĂAăaĔEĕeĞGğgĬIĭiŎOŏoŬUŭu"},
    {U'\u0307', U"ĊCċcĖEėeĠGġgİIŻZżz"},
    {U'\u0308', U"ÄAËEÏIÖOÜUäaëeïiöoüuÿyŸY"},
    {U'\u030A', U"ÅAåaŮUůu"},
    {U'\u030B', U"ŐOőoŰUűu"},
    {U'\u030C', U"ČCčcĎDĚEěeŇNňnŘRřrŠSšsŤTŽZžz"},
    {U'\u0327', U"ÇCçcŞSşsŢTţt"},
    {U'\u0328', U"ĄAąaĘEęeĮIįiŲUųu"},
};

FT_Pos Lowest(const FT_Vector* from, const FT_Vector* to) {
    return std::min_element(from, to, [](const FT_Vector& a, const FT_Vector& b) { return a.y < b.y; })->y;
}
FT_Pos Highest(const FT_Vector* from, const FT_Vector* to) {
    return std::max_element(from, to, [](const FT_Vector& a, const FT_Vector& b) { return a.y < b.y; })->y;
}

/// Removes the dot of "i" and "j": of two parts that stand one above the other, the upper one.
void DropDot(FT_Outline& letter) {
    if (letter.n_contours != 2) return;
    FT_Vector* middle = letter.points + letter.contours[0] + 1;
    FT_Vector* end = letter.points + letter.n_points;
    if (Lowest(letter.points, middle) >= Highest(middle, end)) {
        std::copy(letter.tags + (middle - letter.points), letter.tags + letter.n_points, letter.tags);
        letter.n_points = static_cast<short>(std::copy(middle, end, letter.points) - letter.points);
    } else if (Lowest(middle, end) >= Highest(letter.points, middle)) {
        letter.n_points = static_cast<short>(middle - letter.points);
    } else {
        return;
    }
    letter.n_contours = 1;
    letter.contours[0] = static_cast<short>(letter.n_points - 1);
}

void Append(FT_Library library, FT_Outline& outline, const FT_Outline& added) {
    FT_Outline both{};
    if (FT_Outline_New(library, static_cast<FT_UInt>(outline.n_points + added.n_points), outline.n_contours + added.n_contours, &both) != 0) return;
    std::copy_n(added.points, added.n_points, std::copy_n(outline.points, outline.n_points, both.points));
    std::copy_n(added.tags, added.n_points, std::copy_n(outline.tags, outline.n_points, both.tags));
    std::transform(added.contours, added.contours + added.n_contours, std::copy_n(outline.contours, outline.n_contours, both.contours),
                   [&](short last) { return static_cast<short>(last + outline.n_points); });
    both.flags |= outline.flags;
    FT_Outline_Done(library, &outline);
    outline = both;
}

}  // namespace

std::optional<MarkedLetter> TakeApart(char32_t character) {
    for (const MarkRow& row : MARKS)
        for (size_t i = 0; i < row.letters.size(); i += 2)
            if (row.letters[i] == character) return MarkedLetter{row.letters[i + 1], row.mark};
    return std::nullopt;
}

void PutMark(FT_Library library, FT_Outline& letter, FT_Outline& mark, FT_Pos size) {
    FT_BBox body, sign;
    FT_Outline_Get_CBox(&mark, &sign);
    bool isBelow = sign.yMin < 0;
    if (!isBelow) DropDot(letter);
    FT_Outline_Get_CBox(&letter, &body);
    FT_Pos gap = size / 18, overlap = size / 36;
    FT_Outline_Translate(&mark, (body.xMin + body.xMax - sign.xMin - sign.xMax) / 2,
                         isBelow ? body.yMin + overlap - sign.yMax : body.yMax + gap - sign.yMin);
    Append(library, letter, mark);
}

}  // namespace engine
