#include "engine/base/Json.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Expression.h"
#include "engine/base/Math.h"
#include "engine/base/PackedText.h"
#include "engine/system/Keyboard.h"

using namespace engine;

namespace {

enum class Kind { Plain, Slime = 4 };
ENUM_NAMES(Kind, Plain, Slime)

struct Effect : PolymorphicRecord {
    int power = 1;
    int twicePower = 0;  // computed after reading
    void Decode() { twicePower = 2 * power; }
    FIELDS(power)
};
struct Burn : Effect {
    float seconds = 0.5f;
    FIELDS_AND(Effect, seconds)
};
REGISTER_RECORD(Effect)
REGISTER_RECORD(Burn)

struct Part {
    Kind kind = Kind::Plain;
    Vector2 place;
    FIELDS(kind, place)
};
struct Everything : Part {
    bool isOpen = false;
    int8_t small = 3;
    float share = 0.1f;
    std::string name = "x";
    Color color;
    std::vector<Part> parts;
    std::array<int, 3> three{1, 2, 3};
    OrderedSet<int> set;
    OrderedMap<std::string, int> byName;
    OrderedMap<Kind, float> byKind;
    std::shared_ptr<Effect> effect, sameEffect;
    int notListed = 7;
    FIELDS_AND(Part, isOpen, small, share, name, color, parts, three, set, byName, byKind, effect, sameEffect, held_)

    std::vector<std::shared_ptr<Part>>& Held() { return held_; }

private:
    std::vector<std::shared_ptr<Part>> held_;
};

Everything Filled() {
    Everything e;
    e.kind = Kind::Slime;
    e.place = {0.3f, -2};
    e.isOpen = true;
    e.name = "a \"b\" \u00e9";
    e.parts = {{Kind::Plain, {1, 2}}, {Kind::Slime, {3, 4}}};
    for (int key : {5, 3, 9}) e.set.Add(key);
    e.set.Remove(3);
    e.set.Add(2);
    e.byName.Set("z", 1);
    e.byName.Set("a", 2);
    e.byName.Set("z", 3);
    e.byKind.Set(Kind::Slime, 1.5f);
    auto burn = std::make_shared<Burn>();
    burn->power = 8;
    burn->seconds = 0.7f;
    e.effect = e.sameEffect = burn;
    e.Held() = {std::make_shared<Part>(Part{Kind::Slime, {5, 6}})};
    return e;
}

TEST(Json, WhatIsSavedAndLoadedGivesTheSameTextInTheSameOrder) {
    std::string text = WriteJsonText(Filled());
    Everything loaded;
    loaded.set.Add(77);
    loaded.notListed = 8;
    ReadJsonText(text, loaded, ReadRules::REPLACE, "save");
    EXPECT_EQ(WriteJsonText(loaded), text);
    EXPECT_EQ(std::vector<int>(loaded.set.begin(), loaded.set.end()), (std::vector{5, 9, 2}));
    EXPECT_EQ(loaded.byName.begin()->first, "z");
    EXPECT_EQ(loaded.effect, loaded.sameEffect) << "one record referred to twice is one record";
    EXPECT_FLOAT_EQ(std::dynamic_pointer_cast<Burn>(loaded.effect)->seconds, 0.7f);
    EXPECT_EQ(loaded.effect->twicePower, 16);
    EXPECT_EQ(loaded.notListed, 8);
    EXPECT_NE(text.find("\"share\":0.1,"), std::string::npos) << text;
    EXPECT_NE(text.find("\"place\":[0.3,-2]"), std::string::npos) << text;
}

TEST(Json, ErrorsNameFilePathAndExpectation) {
    struct {
        const char* text;
        const char* message;
    } cases[] = {
        {R"({"parts":[{"kind":"Plain"},{"kind":"Slim"}]})", "f.json: parts[1].kind: expected a Kind, found \"Slim\"; known are: "},
        {R"({"kind":2})", "f.json: kind: expected a Kind, found 2"},
        {R"({"kind":"-1"})", "f.json: kind: expected a Kind, found \"-1\""},
        {R"({"small":300})", "f.json: small: expected a whole number in the range of this field, found 300"},
        {R"({"share":"much"})", "f.json: share: expected a number, found \"much\""},
        {R"({"parts":[{"plac":[1,2]}]})", "f.json: parts[0]: unknown key \"plac\"; known are: kind, place"},
        {R"({"three":[1,2]})", "f.json: three: expected a list of 3 values, found [1,2]"},
        {R"({"byKind":[[4,1],[4,2]]})", "f.json: byKind[1]: expected each key only once, found 4"},
        {R"({"kind":"Plain","$id":1})", "f.json: unknown key \"$id\""},
        {R"({"effect":{"kind":"Melt"}})", "f.json: effect: expected a known class name, found \"Melt\""},
        {R"({"share":1)", "f.json: parse error at line 1, column 11"},
    };
    for (const auto& c : cases) {
        Everything e;
        try {
            ReadJsonText(c.text, e, ReadRules::STRICT, "f.json");
            ADD_FAILURE() << c.text << " was accepted";
        } catch (const DataError& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with(c.message)) << error.what();
        }
    }
    EXPECT_NO_THROW(static_cast<void>(ParseJson(std::string(200, '[') + std::string(200, ']'), "deep")));
    EXPECT_THROW(static_cast<void>(ParseJson(std::string(201, '[') + std::string(201, ']'), "deep")), DataError);
}

TEST(Json, NumbersWithoutANameAreForSavesAndFlags) {
    Kind kind = Kind::Plain;
    ReadJsonText("4", kind, ReadRules::STRICT, "content");
    EXPECT_EQ(kind, Kind::Slime);
    EXPECT_THROW(ReadJsonText("200000", kind, ReadRules::FETCHED, "plan"), DataError);
    ReadJsonText("200000", kind, ReadRules::REPLACE, "save");
    EXPECT_EQ(static_cast<int>(kind), 200000);
    KeyModifiers held{};
    ReadJsonText("5", held, ReadRules::STRICT, "content");
    EXPECT_EQ(held, KeyModifiers::Shift | KeyModifiers::Alt);
}

TEST(Json, TheTextDependsOnTheRecordAlone) {
    Everything e;
    e.effect = std::make_shared<Effect>();
    std::string text = WriteJsonText(e);
    auto heldElsewhere = e.effect, heldTwice = e.effect;
    EXPECT_EQ(WriteJsonText(e), text);
}

TEST(Json, NumbersAreWrittenInTheirShortestForm) {
    struct {
        float value;
        const char* text;
    } cases[] = {{0.1f, "0.1"}, {3, "3"}, {-1234567, "-1234567"}, {3.052965e-05f, "0.00003052965"}, {1e20f, "1e+20"}, {1 / 3.0f, "0.33333334"}};
    for (const auto& c : cases) {
        EXPECT_EQ(WriteJsonText(c.value), c.text);
        float read = 0;
        ReadJsonText(c.text, read, ReadRules::STRICT, "number");
        EXPECT_EQ(read, c.value);
    }
    EXPECT_EQ(JsonText(ParseJson(R"({"a":[1,{}],"b":"\n"})", "t"), 2), "{\n  \"a\": [\n    1,\n    {}\n  ],\n  \"b\": \"\\n\"\n}");
}

TEST(Json, ANumberThatIsNoneDoesNotSpoilTheSave) {
    Everything e;
    e.share = std::nanf("");
    std::string text = WriteJsonText(e);
    ReadJsonText(text, e, ReadRules::REPLACE, "save");
    EXPECT_EQ(e.share, 0);
}

struct Row {
    int Id = 0;
    std::string NameKey;
    int VitalityCD = 0;
    void ListFields(FieldList& list) {
        list.Add("Id, NameKey, VitalityCD", Id, NameKey, VitalityCD);
        list.Key("VitalityCD", "vitality_CD");
    }
};

TEST(Json, TablesNeedEveryKeyInSnakeCase) {
    Row row;
    ReadJsonText(R"({"id":5,"name_key":"k","vitality_CD":300})", row, ReadRules::TABLE, "t");
    EXPECT_EQ(row.NameKey, "k");
    EXPECT_EQ(row.VitalityCD, 300);
    EXPECT_THROW(ReadJsonText(R"({"id":5,"name_key":"k"})", row, ReadRules::TABLE, "t"), DataError);
}

struct Grown {
    int old = 1, added = 4;
    void ListFields(FieldList& list) {
        list.Add("old, added", old, added);
        list.OmitDefault("added");
    }
};

TEST(Json, AFieldAddedLaterIsLeftOutWhileItHasItsDefault) {
    Grown grown;
    EXPECT_EQ(WriteJsonText(grown), R"({"old":1})");
    grown.added = 5;
    EXPECT_EQ(WriteJsonText(grown), R"({"old":1,"added":5})");
}

TEST(Fields, CopiesAreDeepAndFieldsAreFoundByPath) {
    Everything from = Filled(), to;
    CopyFields(FieldsOf<Everything>(), &to, &from);
    EXPECT_EQ(WriteJsonText(to), WriteJsonText(from));
    EXPECT_NE(to.effect, from.effect);
    EXPECT_EQ(to.effect, to.sameEffect);
    EXPECT_NE(to.Held()[0], from.Held()[0]);
    EXPECT_EQ(WriteJsonText(*to.Held()[0]), R"({"kind":4,"place":[5,6]})");
    EXPECT_TRUE(FieldsOf<Everything>().Find("held"));

    FieldPlace place = FindField(FieldsOf<Everything>(), &to, "parts[1].place.y");
    ASSERT_TRUE(place.type);
    static_cast<const RealType*>(place.type)->Set(place.at, 9);
    EXPECT_EQ(to.parts[1].place.y, 9);
    EXPECT_FALSE(FindField(FieldsOf<Everything>(), &to, "parts[2].place").type);

    EXPECT_EQ(Evaluate("2 + parts[1].place.y * share", FieldsOf<Everything>(), &to).value, 2 + 9 * static_cast<double>(0.1f));
    for (const char* bad : {"2 + nothing", "2 +", "1 / 0", "name"}) EXPECT_FALSE(Evaluate(bad, FieldsOf<Everything>(), &to).value) << bad;
}

TEST(PackedText, ComesBackAndRefusesDamage) {
    std::string text(100000, 'x');
    text += "end";
    std::string packed = Pack(text);
    EXPECT_EQ(Unpack(packed, "p"), text);
    EXPECT_EQ(packed, Pack(text));
    packed[packed.size() / 2] = packed[packed.size() / 2] == 'A' ? 'B' : 'A';
    EXPECT_THROW(static_cast<void>(Unpack(packed, "p")), DataError);
    EXPECT_THROW(static_cast<void>(Unpack("no base64", "p")), DataError);
}

}  // namespace
