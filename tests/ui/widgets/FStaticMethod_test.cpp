#include "ui/widgets/FStaticMethod.h"

#include "engine/base/Color.h"
#include "support/ui/UiTest.h"

using namespace Lumora;

namespace {

struct Everything {
    std::string name = "default";
    float share = 7;
    int count = 7;
    bool isOn = true;
    engine::Vector2 place;
    engine::Color color{0, 0, 0, 0};
    engine::Ref<engine::Object> thing;
    FIELDS(name, share, count, isOn, place, color, thing)
};

struct TestEvents {
    static inline std::vector<Everything> calls;
    static inline engine::Vector2 place;
    static void TakeAll(UWidget&, const Everything& data, bool) { calls.push_back(data); }
    static void TakePlace(UWidget&, engine::Vector2 data, bool) { place = data; }
};
BINDABLE_METHOD(TestEvents, TakeAll)
BINDABLE_METHOD(TestEvents, TakePlace)

class BindingTest : public test::UiTest {
protected:
    BindingTest() : widget_(MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} } })")) {
        Config().customEventClassNameList = {"TestEvents"};
        TestEvents::calls.clear();
    }
    Everything Call(FStaticMethod& method) {
        method.Invoke(widget_, false);
        return TestEvents::calls.empty() ? Everything() : TestEvents::calls.back();
    }
    UWidget& widget_;
};

TEST_F(BindingTest, ArgumentsAreReadByTheLetter) {
    FStaticMethod method("TakeAll");
    method.stringData = "fade|0.25|x|2|3,4|1,0,0,1|";
    method.objectData = FObjectSlot(&Root());
    Everything data = Call(method);
    EXPECT_EQ(data.name, "fade");
    EXPECT_EQ(data.share, 0.25f);
    EXPECT_EQ(data.count, 0);   // no number
    EXPECT_FALSE(data.isOn);    // only 1 is true
    EXPECT_EQ(data.place, engine::Vector2(3, 4));
    EXPECT_EQ(data.color, engine::Color(1, 0, 0, 1));
    EXPECT_EQ(data.thing, &Root());
    method.objectData = FObjectSlot(&widget_);
    EXPECT_TRUE(method.FindMistake().starts_with("objectData"));  // a widget, not an object
}

TEST_F(BindingTest, MissingArgumentsHaveDefaultsAndAreWrittenDown) {
    FStaticMethod method("TakeAll");
    Everything data = Call(method);
    EXPECT_EQ(data.name, "");
    EXPECT_EQ(data.share, 0);
    EXPECT_EQ(data.color, engine::Color());
    EXPECT_EQ(method.stringData, "|0|0|0|0,0|1,1,1,1|");

    FStaticMethod open("TakeAll");
    open.stringData = "fade|1|1|1|3,4|";
    open.stringData.pop_back();  // the last argument has no end
    EXPECT_EQ(open.FindMistake(), "");
    EXPECT_EQ(Call(open).color, engine::Color());
    EXPECT_EQ(open.stringData, "fade|1|1|1|3,4|1,1,1,1|");
}

TEST_F(BindingTest, ANumberWithoutAnEndDoesNotCount) {
    for (auto [text, place] : {std::pair{"3,4", engine::Vector2(3, 0)}, {"3,4|", engine::Vector2(3, 4)}, {"3|", engine::Vector2(3, 0)}}) {
        FStaticMethod method("TakePlace");
        method.stringData = text;
        method.Invoke(widget_, false);
        EXPECT_EQ(TestEvents::place, place) << text;
    }
}

TEST_F(BindingTest, MethodsOfClassesThatNobodyConfiguredAreUnknown) {
    Config().customEventClassNameList.clear();
    FStaticMethod method("TakeAll");
    Call(method);
    EXPECT_TRUE(TestEvents::calls.empty());
    Config().customEventClassNameList = {"TestEvents"};
    Call(method);
    EXPECT_EQ(TestEvents::calls.size(), 1u);
}

}  // namespace
