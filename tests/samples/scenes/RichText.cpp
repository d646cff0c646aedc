// What texts of the UI can do: markup, icons, lines, links, columns and alignment. Below, all text styles of the game.
#include "Sample.h"

namespace {

using samples::Make;

void Place(engine::Object& page, engine::Vector2 place, engine::Vector2 size, const std::string& text, const std::string& more = "", const std::string& effects = "",
           const std::string& letters = "") {
    Make(R"({ "rect": { "position": [)" + std::to_string(place.x) + ", " + std::to_string(place.y) + R"(], "size": [)" + std::to_string(size.x) + ", " +
             std::to_string(size.y) + R"(] }, "components": { "UText": { "text": ")" + text +
             R"(", "richTextThemeName": "cream", "color": "#3B3A78", "fontData": { "font": "text", "fontSize": 40)" + letters + " }" + more + "}" + effects + "} }",
         &page);
}

SAMPLE(richtext, 0.2f) {
    engine::Object& page = Make(R"({ "rect": { "size": [1000, 1840] }, "components": { "USimpleRect": { "color": "#FFF4DF" } } })", &samples::MakeInterface());
    Place(page, {0, 790}, {940, 200}, "#Icon_Coin 250 and #GrayIcon_Gem 3, #bbold#z, #iitalic#z, #F(60)large#z, #coralcoral#z, #goldgold#z, #greengreen#z, "
                                      "<color=lime>lime</color> #cB266FFviolet#z and #1");
    Place(page, {0, 530}, {940, 260}, "Words can be #uunderlined#u, #sstruck#s, #mmarked, also when that#rgoes on#m in the next line. "
                                      "#L(shop)A link has a colour of its own, and its line.#L");
    Place(page, {0, 330}, {940, 100}, "What is too long for its line ends in dots, wherever that may be", R"(, "autoOmitText": true)", "", R"(, "richText": false)");
    Place(page, {-300, 60}, {300, 400}, "From top#rto #ubottom#u#r#Icon_Star #m1 2 3#m", R"(, "enabledVertical": true)");
    Place(page, {200, 60}, {560, 400}, "Justified lines reach from one edge to the other, with #Icon_Fire and #uwhat is underlined#u. The last one does not.", "",
          R"(, "UDoubleSideAlign": {})");
    Place(page, {0, -220}, {940, 60}, "Letters apart, #uwith their line#u", "", R"(, "UKerning": { "tracking": 200 })");
    float y = -290;
    // All text styles. "sentence" and "small" are pale, so they get a dark background.
    Make(R"({ "rect": { "position": [0, -835], "size": [1000, 90] }, "components": { "USimpleRect": { "color": "#2A3998" } } })", &page);
    for (auto [style, height] : {std::pair("name", 130), {"result", 90}, {"title", 76}, {"main_button", 66}, {"button", 52}, {"heading", 48}, {"label", 44}, {"sentence", 44}, {"small", 40}}) {
        y -= static_cast<float>(height) / 2;
        Make(std::string(R"({ "rect": {}, "children": [{ "template": "ui/text/)") + style + R"(", "rect": { "position": [0, )" + std::to_string(y) +
                 R"(] }, "components": { "UText": { "text": ")" + style + R"( 128", "fontData": { "alignment": "MiddleCenter" } } } }] })",
             &page);
        y -= static_cast<float>(height) / 2;
    }
}

}  // namespace
