#include "engine/render/ModelRenderer.h"

#include <cstring>

#include "engine/base/Json.h"
#include "support/engine/GraphicsTest.h"

using namespace engine;

namespace {

/// Returns a model file in which the text `replaced` has become `by`. The model is a red square of 2 x 2 at z 0 and a blue wall behind it, twice as
/// large. Two bones hold the red square: "Low" its lower corners, "High" its upper ones.
std::string File(const std::string& replaced = "", const std::string& by = "") {
    std::string data;
    auto add = [&data](const auto& values) {
        size_t start = data.size();
        data.append(reinterpret_cast<const char*>(values.data()), values.size() * sizeof(values[0]));
        return std::to_string(start);
    };
    const std::vector<float> places{-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0}, normals{0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1},
        shares{1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0};
    const std::vector<uint8_t> joints{0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0};
    const std::vector<uint16_t> indices{0, 1, 2, 0, 2, 3};
    std::string views;
    for (const std::string& view :
         {add(places) + R"(, "byteLength": 48)", add(normals) + R"(, "byteLength": 48)", add(joints) + R"(, "byteLength": 16)",
          add(shares) + R"(, "byteLength": 64)", add(indices) + R"(, "byteLength": 12)"})
        views += std::string(views.empty() ? "" : ", ") + R"({ "buffer": 0, "byteOffset": )" + view + " }";
    std::string json = R"({ "asset": { "version": "2.0" }, "scene": 0, "scenes": [{ "nodes": [0, 3] }],
        "nodes": [ { "name": "Skin", "mesh": 0, "skin": 0, "children": [1, 2] }, { "name": "Low" }, { "name": "High" }, { "name": "Wall", "mesh": 1, "translation": [0, 0, -1], "scale": [2, 2, 1] } ],
        "skins": [{ "joints": [1, 2] }],
        "materials": [{ "pbrMetallicRoughness": { "baseColorFactor": [1, 0, 0, 1] } }, { "pbrMetallicRoughness": { "baseColorFactor": [0, 0, 1, 1] } }],
        "meshes": [ { "primitives": [{ "attributes": { "POSITION": 0, "NORMAL": 1, "JOINTS_0": 2, "WEIGHTS_0": 3 }, "indices": 4, "material": 0 }] },
                    { "primitives": [{ "attributes": { "POSITION": 0, "NORMAL": 1 }, "indices": 4, "material": 1 }] } ],
        "accessors": [ { "bufferView": 0, "componentType": 5126, "count": 4, "type": "VEC3", "min": [-1, -1, 0], "max": [1, 1, 0] }, { "bufferView": 1, "componentType": 5126, "count": 4, "type": "VEC3" },
                       { "bufferView": 2, "componentType": 5121, "count": 4, "type": "VEC4" }, { "bufferView": 3, "componentType": 5126, "count": 4, "type": "VEC4" },
                       { "bufferView": 4, "componentType": 5123, "count": 6, "type": "SCALAR" } ],
        "bufferViews": [)" +
                       views + R"(], "buffers": [{ "byteLength": )" + std::to_string(data.size()) + " }] }";
    if (!replaced.empty()) json.replace(json.find(replaced), replaced.size(), by);
    json.resize((json.size() + 3) / 4 * 4, ' ');

    std::string file = "glTF";
    auto addNumber = [&file](size_t number) {
        auto value = static_cast<uint32_t>(number);
        file.append(reinterpret_cast<const char*>(&value), 4);
    };
    addNumber(2);
    addNumber(28 + json.size() + data.size());
    addNumber(json.size());
    file += "JSON" + json;
    addNumber(data.size());
    file += std::string("BIN\0", 4) + data;
    return file;
}

struct ModelTest : test::GraphicsTest {
    ModelTest() : GraphicsTest({100, 100}, 10) {}
    ModelRenderer& Show(Model& model) {
        Object& object = MakeObject("Model");
        object.SetActive(false);
        auto& shown = object.Add<ModelRenderer>();
        shown.model = &model;
        object.SetActive(true);
        return shown;
    }
    /// Returns the name of the colour at a place: "red", "blue" or "none".
    std::string ColorAt(Vector2 place) {
        Color::Bytes pixel = PixelAt(place);
        return pixel.r > 100 ? "red" : pixel.b > 100 ? "blue" : "none";
    }
};

TEST_F(ModelTest, WhatIsNearerHidesWhatIsBehindAndBonesMoveTheirSkin) {
    Model model("square", File());
    ModelRenderer& shown = Show(model);
    EXPECT_EQ(ColorAt({0, 0}), "red");
    EXPECT_EQ(ColorAt({1.5f, 0}), "blue");
    EXPECT_EQ(ColorAt({0, 2.5f}), "none");

    Object& high = *shown.GetObject().FindChild("Skin/High");
    high.GetTransform().SetLocalPosition({0, 2, 0});
    EXPECT_EQ(ColorAt({0, 2.5f}), "red");
    EXPECT_EQ(ColorAt({0, -1.5f}), "blue");
    shown.GetTransform().SetPosition({0, 0, 5});
    shown.GetTransform().SetRotation(Quaternion::FromEuler({0, 180, 0}));  // seen from behind, the blue wall is nearer
    EXPECT_EQ(ColorAt({0, 0}), "blue");
}

TEST_F(ModelTest, ARayFindsTheNearestTriangle) {
    Model model("square", File());
    ModelRenderer& shown = Show(model);
    EXPECT_NEAR(shown.Hit({{0, 0, -10}, {0, 0, 1}}).value_or(0), 10, 1e-4f);
    EXPECT_NEAR(shown.Hit({{1.5f, 0, -10}, {0, 0, 1}}).value_or(0), 11, 1e-4f);
    EXPECT_FALSE(shown.Hit({{2.5f, 0, -10}, {0, 0, 1}}));
    EXPECT_FALSE(shown.Hit({{0, 0, 10}, {0, 0, 1}})) << "it lies behind";
}

TEST_F(ModelTest, LightsCountOnTheirLayers) {
    Model model("square", File(R"([1, 0, 0, 1])", R"([1, 1, 1, 1])"));
    Show(model);
    auto& light = MakeObject("Light").Add<ModelLight>();
    light.ambient = {0, 0, 0, 1};
    light.color = {0, 1, 0, 1};
    EXPECT_EQ(PixelAt({0, 0}), (Color::Bytes{0, 255, 0, 255}));
    light.GetTransform().SetRotation(Quaternion::FromEuler({0, 180, 0}));
    EXPECT_EQ(PixelAt({0, 0}), (Color::Bytes{0, 0, 0, 255})) << "from behind";
    light.cullingMask = 2;
    EXPECT_GT(PixelAt({0, 0}).r, 100);
}

TEST_F(ModelTest, BrokenFilesAreRefused) {
    struct Case {
        const char *replaced, *by, *problem;
    };
    for (const Case& now : {Case{R"("bufferView": 0, "componentType": 5126, "count": 4)", R"("bufferView": 0, "componentType": 5126, "count": 400)",
                                 "beyond its buffer"},
                            {R"("children": [1, 2])", R"("children": [1, 1])", "two parents"},
                            {R"("joints": [1, 2])", R"("joints": [1])", "the skin does not have"},
                            {R"("count": 4, "type": "VEC3" })", R"("count": 3, "type": "VEC3" })", "each with a normal"}}) {
        try {
            Model model("square", File(now.replaced, now.by));
            ADD_FAILURE() << now.problem;
        } catch (const DataError& error) {
            EXPECT_NE(std::string(error.what()).find(now.problem), std::string::npos) << error.what();
        }
    }
    EXPECT_THROW(Model("square", "glTF"), DataError);
}

}  // namespace
