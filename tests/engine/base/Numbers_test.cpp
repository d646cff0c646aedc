#include <gtest/gtest.h>

#include <clocale>

#include "engine/base/Calendar.h"
#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Locale.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

using namespace engine;

namespace {

TEST(Numbers, RoundAndConvert) {
    EXPECT_EQ(RoundToInt(0.5f), 0);
    EXPECT_EQ(RoundToInt(1.5f), 2);
    EXPECT_EQ(RoundToInt(-2.5f), -2);
    EXPECT_EQ(ToInt(-3.9), -3);
    EXPECT_EQ(ToInt(1e12), 0);
    EXPECT_EQ(ToInt(std::nan("")), 0);
    EXPECT_EQ(AddInt(2'000'000'000, 2'000'000'000), 2147483647);
    EXPECT_TRUE(Approximately(1.0f, 1.0000005f));
    EXPECT_FALSE(Approximately(1.0f, 1.00001f));
    EXPECT_EQ(Vector2(0.000005f, 0).Normalized(), Vector2());
}

TEST(Numbers, FormatsDoNotDependOnTheMachinesLocale) {
    std::setlocale(LC_ALL, "de_DE.UTF-8");
    struct {
        const char* format;
        TextArgument argument;
        const char* expected;
    } cases[] = {
        {"a {0} b", 1.5f, "a 1.5 b"},
        {"{0:00}", int64_t(7), "07"},
        {"{0:F1}", 0.25, "0.3"},
        {"{0:f0}", 59.6, "60"},
        {"{0:N1}", 1234567.89, "1,234,567.9"},
        {"{0:N1}", 999.99, "1,000.0"},
        {"{0}", true, "True"},
        {"{{{0}}}", std::string("x"), "{x}"},
        {"{1}|", int64_t(1), "|"},
        {"{0:N0}", -1234.0, "-1,234"},
        {"{0,5}|", int64_t(42), "   42|"},
        {"{0,-5:F1}|", 2.0, "2.0  |"},
        {"{0,4}", std::string("é"), "   é"},
        {"{0:D3}", int64_t(-7), "-007"},
        {"{0:P0}", 0.25, "25 %"},
        {"{0:0%}", 0.256, "26%"},
        {"{0:#,##0.0#}", 1234.5, "1,234.5"},
        {"{0:#,##0.0#}", 0.125, "0.13"},
        {"{0:#.##}", 0.5, ".5"},
        {"{0:0.0}", -0.04, "0.0"},
        {"{0:00.#}", 3.0, "03"},
    };
    for (const auto& c : cases) {
        std::string result;
        EXPECT_TRUE(TryFormat(c.format, {c.argument}, result)) << c.format;
        EXPECT_EQ(result, c.expected) << c.format;
    }
    std::string result;
    for (const char* bad : {"{0", "0}", "{x}", "{0:Q}", "{0,x}", "{0:0.0.0}", "{0:F99}"}) EXPECT_FALSE(TryFormat(bad, {int64_t(1)}, result)) << bad;
    EXPECT_EQ(ToText(100000.0f), "100000");
    EXPECT_EQ(ToText(0.1f), "0.1");
}

TEST(Numbers, TextsCountInSixteenBitUnits) {
    EXPECT_EQ(Utf16Length("a\u00e9\U0001F600"), 4u);
    EXPECT_EQ(ToUtf8(ToUtf16("a\u00e9\u4e2d\U0001F600")), "a\u00e9\u4e2d\U0001F600");
    EXPECT_EQ(ToUtf16("\xC0\xAFx"), u"\uFFFD\uFFFDx");
}

TEST(Numbers, ColoursAndCurves) {
    Color color;
    EXPECT_TRUE(Color::FromText("#FFE27A", color));
    EXPECT_EQ(color.ToText(), "#FFE27AFF");
    EXPECT_TRUE(Color::FromText("#0f08", color));
    EXPECT_EQ(color.ToBytes(), (Color::Bytes{0, 255, 0, 136}));
    EXPECT_TRUE(Color::FromText("lime", color));
    EXPECT_FALSE(Color::FromText("#12345", color));

    Curve curve = Curve::Linear(1, 10, 3, 20);
    EXPECT_FLOAT_EQ(curve.Evaluate(2), 15);
    EXPECT_EQ(curve.Evaluate(0), 10);
    EXPECT_EQ(curve.Evaluate(9), 20);
    EXPECT_EQ(curve.Evaluate(std::nanf("")), 10);
    EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(Numbers, TurnsAndMatrices) {
    Vector3 up = Quaternion::AroundZ(90) * Vector3(1, 0, 0);
    EXPECT_NEAR(up.y, 1, 1e-6f);
    for (Vector3 angles : {Vector3(10, 20, 30), Vector3(300, 0, 350), Vector3(0, 180, 45), Vector3(90, 0, 30), Vector3(270, 40, 10)}) {
        Vector3 v(1, 2, 3), turned = Quaternion::FromEuler(angles) * v;
        Vector3 again = Quaternion::FromEuler(Quaternion::FromEuler(angles).ToEuler()) * v;
        EXPECT_NEAR(Distance(turned, again), 0, 1e-4f);
    }
    EXPECT_NEAR(Quaternion::AroundZ(-30).ToEuler().z, 330, 1e-3f);
    EXPECT_NEAR(SignedAngle({1, 0}, {0, 1}), 90, 1e-4f);
    Matrix4 matrix = Matrix4::Compose({1, 2, 3}, Quaternion::FromEuler({10, 20, 30}), {2, 3, 4});
    EXPECT_NEAR(Distance(matrix.Inverse().Point(matrix.Point({5, 6, 7})), {5, 6, 7}), 0, 1e-4f);
}

TEST(Numbers, RandomDrawsTakeOneStepAndReachBothEnds) {
    RandomGenerator a(42), b(42);
    a.Range(0.0f, 1.0f);
    b.Range(5, 5);
    EXPECT_EQ(a.GetState(), b.GetState());
    a.InUnitCircle();
    b.Value(), b.Value();
    EXPECT_EQ(a.GetState(), b.GetState());

    RandomGenerator fixed(1);
    EXPECT_EQ((std::vector{fixed.Range(0, 1000), fixed.Range(0, 1000), fixed.Range(0, 1000)}), (std::vector{302, 993, 10}))
        << "stored seeds must go on giving the same layouts";
    int counts[4] = {};
    for (int i = 0; i < 40000; ++i) ++counts[fixed.Range(0, 4)];
    for (int count : counts) EXPECT_NEAR(count, 10000, 400);
}

TEST(Numbers, Dates) {
    CalendarDate date = CalendarDate::FromSeconds(1767600000);  // Monday 5 January 2026, 08:00
    EXPECT_EQ(date.Text("yyyy-MM-dd HH:mm:ss"), "2026-01-05 08:00:00");
    EXPECT_EQ(date.weekday, 1);
    EXPECT_EQ(CalendarDate::FromSeconds(1767600000, 9 * 3600).hour, 17);
    EXPECT_EQ(date.ToSeconds(), 1767600000);
}

TEST(LocalTexts, MissingKeysFallBack) {
    LocalTexts texts;
    OrderedMap<std::string, std::string> english, german;
    english.Set("hello", "Hello {0}");
    english.Set("only", "only here");
    german.Set("hello", "Hallo {0}");
    texts.AddLocale("en", english);
    texts.AddLocale("de", german);
    EXPECT_TRUE(texts.Select("de"));
    EXPECT_FALSE(texts.Select("fr"));
    EXPECT_EQ(texts.Format("hello", {std::string("you")}), "Hallo you");
    EXPECT_EQ(texts.Get("only"), "only here");
    EXPECT_EQ(texts.Get("nowhere"), "nowhere");
}

}  // namespace
