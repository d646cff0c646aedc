#include "ui/core/CanvasUpdateMgr.h"

#include <gmock/gmock.h>

#include "support/ui/UiTest.h"
#include "ui/drawables/UGraphic.h"

namespace Lumora {
namespace {

/// What was done with the widgets: "a" if A was measured, "A" if it was placed, "*A" if it clipped, and "!A" if its mesh was built.
std::string heard;

class Box final : public UWidget, public ILayoutWidget, public IClipper {
public:
    void CalculateLayout() override { heard += static_cast<char>(GetObject().Name()[0] + 32); }
    void SetLayout() override {
        heard += GetObject().Name();
        if (onPlace) onPlace();
    }
    void PerformClipping() override {
        heard += "*" + GetObject().Name();
        if (onClip) onClip();
    }
    std::function<void()> onPlace, onClip;
    FIELDS_AND(UWidget)
};
REGISTER_COMPONENT(Box)

class Picture final : public UGraphic {
public:
    std::function<void()> onBuild;

protected:
    void UpdateGeometry() override {
        heard += "!" + GetObject().Name();
        if (onBuild) onBuild();
    }
};
REGISTER_COMPONENT(Picture)

class CanvasUpdateMgrTest : public test::UiTest {
protected:
    CanvasUpdateMgrTest() {
        tree = &MakeWidget<Box>(R"({ "name": "A", "components": { "Box": {} }, "children": [ { "name": "B", "components": { "Box": {} },
            "children": [ { "name": "C", "components": { "Box": {} } } ] } ] })");
        NextFrame();
    }
    Box& Find(const char* path) { return *tree->GetChildWithPath<Box>(path); }
    std::string NextFrame() {
        heard.clear();
        Step();
        return heard;
    }
    Box* tree;
};

TEST_F(CanvasUpdateMgrTest, AllRequestsOfALayoutAreOne) {
    Find("B/C").SetLayoutDirty();
    Find("B").SetLayoutDirty();
    EXPECT_EQ(NextFrame(), "cbaABC") << "children are measured first, parents are placed first";
    EXPECT_EQ(NextFrame(), "");
}

TEST_F(CanvasUpdateMgrTest, ALayoutThatNeverSettlesIsPlacedFiveTimes) {
    Box& lone = MakeWidget<Box>(R"({ "name": "L", "components": { "Box": {} } })");
    NextFrame();
    lone.onPlace = [&] { lone.SetLayoutDirty(); };
    lone.SetLayoutDirty();
    EXPECT_EQ(NextFrame(), "lLlLlLlLlL");
}

TEST_F(CanvasUpdateMgrTest, LayoutsFromTheTopDownInTheOrderOfTheirRequests) {
    const char* text = R"({ "name": "Frame", "components": { "UWidget": {} }, "children": [ { "name": "D", "components": { "Box": {} } } ] })";
    UWidget& deep = MakeWidget(text);
    Box& last = MakeWidget<Box>(R"({ "name": "E", "components": { "Box": {} } })");
    NextFrame();
    deep.GetChild<Box>("D", 1)->SetLayoutDirty();
    last.SetLayoutDirty();
    tree->SetLayoutDirty();
    EXPECT_EQ(NextFrame(), "eEcbaABCdD");
}

TEST_F(CanvasUpdateMgrTest, AForcedLayoutAnswersItsRequest) {
    tree->SetLayoutDirty();
    CanvasUpdateMgr::BeginCheckLayoutDirty(tree);
    EXPECT_FALSE(CanvasUpdateMgr::EndCheckLayoutDirty(tree));
    tree->onPlace = [&] { CanvasUpdateMgr::ForceRebuildLayoutImmediate(tree); };  // does nothing: the rebuild is running
    heard.clear();
    CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(&Find("B/C"));
    EXPECT_EQ(heard, "cbaABC");
    EXPECT_TRUE(CanvasUpdateMgr::EndCheckLayoutDirty(tree));
    EXPECT_EQ(NextFrame(), "");
}

TEST_F(CanvasUpdateMgrTest, LayoutThenClippingThenGraphicsThenTheRest) {
    auto& picture = MakeWidget<Picture>(R"({ "name": "P", "components": { "Picture": {} } })");
    CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::SoftMasks).Add({&picture, [] { heard += "soft"; }});
    auto placeParts = [&] {
        heard += "text";
        picture.SetVerticesDirty();
    };
    CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::TextParts).Add({&picture, placeParts});
    CanvasUpdateMgr::RegisterClipper(&Find("B"));
    tree->SetLayoutDirty();
    EXPECT_EQ(NextFrame(), "cbaABC*B!Ptext!Psoft");
}

TEST_F(CanvasUpdateMgrTest, AFailureEndsItsOwnStepOnly) {
    auto& picture = MakeWidget<Picture>(R"({ "name": "P", "components": { "Picture": {} } })");
    auto fail = [] { throw std::runtime_error("broken"); };
    Find("B").onPlace = fail;
    tree->onClip = fail;
    picture.onBuild = fail;
    for (Box* clipper : {tree, &Find("B")}) CanvasUpdateMgr::RegisterClipper(clipper);
    tree->SetLayoutDirty();
    picture.SetVerticesDirty();
    for (const char* path : {"RootCanvas/A/B (Box)", "RootCanvas/A (Box)", "RootCanvas/P (Picture)"}) ExpectLog(path);
    EXPECT_EQ(NextFrame(), "cbaABC*A*B!P");
    tree->onClip = nullptr;
    EXPECT_EQ(NextFrame(), "*A*B") << "no request is left";
}

TEST_F(CanvasUpdateMgrTest, ClippersMayLeaveAndDieWhileAllAreClipping) {
    for (Box* clipper : {tree, &Find("B"), &Find("B/C")}) CanvasUpdateMgr::RegisterClipper(clipper);
    tree->onClip = [&] {
        CanvasUpdateMgr::UnRegisterClipper(tree);
        Find("B/C").DestroySafely();
    };
    EXPECT_EQ(NextFrame(), "*A*B");
    EXPECT_EQ(NextFrame(), "baAB*B") << "a layout has lost a child";
}

}  // namespace
}  // namespace Lumora
