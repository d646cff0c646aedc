#include "ui/drawables/UModel.h"

#include "engine/animation/AnimationClip.h"
#include "engine/render/Graphics.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/system/Input.h"
#include "support/ui/LateLoader.h"
#include "support/ui/UiTest.h"

using namespace Lumora;

namespace {

/// Records in `pictures` which environment was active at each rendering.
struct Photographed final : UModel {
    std::vector<std::string> pictures;
    void OnRender(engine::Camera& renderCam, engine::RenderTexture& target) override {
        pictures.push_back(ActiveEnvironment() ? ActiveEnvironment()->Name() : "none");
        UModel::OnRender(renderCam, target);
    }
    FIELDS_AND(UModel)
};
REGISTER_COMPONENT(Photographed)

struct UModelTest : test::UiTest {
    UModelTest() { Config().layer = engine::Layer::Model; }
    ~UModelTest() override { ULoader::SetLoader(nullptr); }

    Photographed& Add(const std::string& fields = "") {
        return MakeWidget<Photographed>(R"({ "rect": { "size": [200, 200] }, "components": { "Photographed": { "visibility": "Visible")" + fields +
                                        " } } }");
    }
    /// Offers models and environments of these names, which arrive when the test calls `late->Arrive`.
    void OfferLate(std::initializer_list<const char*> names) {
        late = std::make_shared<test::LateLoader>();
        for (std::string name : names) late->templates[name] = engine::ParseTemplate(R"({ "name": ")" + name + R"(" })", name);
        ULoader::SetLoader(late);
    }
    std::shared_ptr<test::LateLoader> late;
};

TEST_F(UModelTest, APictureIsTakenForEachChangeAndWhenItComesBack) {
    OfferLate({"toy"});
    Photographed& view = Add(R"(, "renderModelUrl": "toy")");
    Step();
    EXPECT_EQ(view.GetTexture(), nullptr);
    late->Arrive();
    Step(3);
    EXPECT_EQ(view.pictures.size(), 1u);
    ASSERT_TRUE(view.GetTexture());
    EXPECT_EQ(view.GetTexture()->Size(), (engine::Vector2Int{128, 128}));
    view.SetCamPos({0, 0, -5});
    Step();
    EXPECT_EQ(view.pictures.size(), 1u) << "nothing has changed";
    view.SetCamPos({0, 0, -4});
    view.SetResolution({129, 64});
    Step(2);
    EXPECT_EQ(view.pictures.size(), 2u);
    EXPECT_EQ(view.GetTexture()->Size(), (engine::Vector2Int{130, 64}));

    view.SetActive(false);
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
    view.SetActive(true);
    Step(2);
    EXPECT_EQ(view.pictures.size(), 3u);
    engine::AnimationClip turn;
    turn.tracks = {{.component = "Photographed", .field = "modelRotation.y", .keys = {{.value = 90}}}};
    turn.Pose(view.GetObject(), 0);
    Step();
    EXPECT_EQ(view.pictures.size(), 4u) << "a clip turned the model";
    EXPECT_TRUE(view.GetTexture());
    view.isStatic = false;
    view.isDirty = true;
    Step(3);
    EXPECT_EQ(view.pictures.size(), 7u);

    engine::Ref<engine::Object> toy = view.RenderModel();
    EXPECT_EQ(toy->LayerNumber(), static_cast<int>(engine::Layer::Model));
    view.DestroySafely();
    Step();
    EXPECT_FALSE(toy);
    EXPECT_EQ(late->unloaded, std::vector<std::string>{"toy"});
    EXPECT_EQ(engine::Graphics::TemporariesInUse(), 0);
}

TEST_F(UModelTest, AModelThatWasHandedOverGoesWithItsView) {
    for (bool isOwned : {true, false}) {
        Photographed& view = Add();
        view.controlModelLife = isOwned;
        engine::Ref<engine::Object> toy = &engine::MakeObject("Toy");
        view.SetRenderModel(toy.Get());
        view.DestroySafely();
        Step();
        EXPECT_EQ(static_cast<bool>(toy), !isOwned);
    }
}

TEST_F(UModelTest, NoViewStandsInTheEnvironmentOfAnother) {
    OfferLate({"toy", "day", "night"});
    Config().renderEnvironments = {{"light", "day"}, {"dark", "night"}};
    Photographed &day = Add(R"(, "renderModelUrl": "toy", "renderEnvironment": "light")"), &plain = Add(R"(, "renderModelUrl": "toy")");
    late->Arrive();
    Step();
    EXPECT_EQ(day.pictures.back(), "none") << "still loading";
    late->Arrive();
    Step();
    EXPECT_EQ(day.pictures.back(), "day");
    EXPECT_EQ(plain.pictures.back(), "none");
    plain.SetRenderEnvironment("dark");
    Step();
    EXPECT_EQ(plain.pictures.back(), "none");
    day.isDirty = true;
    Step();
    plain.SetRenderEnvironment("nowhere");
    Step();
    EXPECT_EQ(plain.pictures.back(), "none");

    late->unloaded.clear();
    engine::Destroy(&day.GetObject());
    engine::Destroy(&plain.GetObject());
    Step();
    EXPECT_TRUE(std::ranges::count(late->unloaded, "day")) << "the last view lets them go";
}

TEST_F(UModelTest, ATapHitsTheModelAndAFingerTurnsIt) {
    Photographed& view = Add(R"(, "renderModelUrl": "models/top", "camPos": [0, 0, -3])");
    Step(2);
    std::vector<size_t> hits;
    view.onClick.AddListener([&](UModel*, const std::vector<UModel::FModelHit>& found) { hits.push_back(found.size()); });
    Tap(view);
    Tap(view, {95, 95});
    EXPECT_EQ(hits, (std::vector<size_t>{1, 0}));
    engine::Input::FeedMouse(test::PlaceOnScreen(view));
    for (bool isDown : {true, false}) {
        engine::Input::FeedMouseButton(1, isDown);
        Step();
    }
    EXPECT_EQ(hits, (std::vector<size_t>{1, 0, 1})) << "any mouse button picks";

    view.SetDragMode(ETransType::Horizontal);
    Drag(view, {-50, 0}, {50, 20});
    EXPECT_LT(view.ModelRotation().y, -10);
    EXPECT_EQ(view.ModelRotation().x, 0);
    EXPECT_EQ(hits.size(), 3u) << "a drag is no tap";
}

}  // namespace
