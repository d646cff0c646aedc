// When the callbacks in the life of a component (its "moments") run, and what they see.

#include "engine/scene/ClassRegistry.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

std::vector<std::string> said;

std::vector<std::string> Said() { return std::exchange(said, {}); }

/// Records the moments of its life in `said`, with its name in front.
struct Talker : Component {
    std::string name = "t";
    std::function<void(const std::string&)> also;  ///< called after each moment was recorded

    void Say(const std::string& moment) {
        said.push_back(name + " " + moment);
        if (also) also(moment);
    }
    void OnCreated() override { Say("created"); }
    void OnEnabled() override { Say("enabled"); }
    void OnFirstFrame() override { Say("first"); }
    void OnStep() override { Say("step"); }
    void OnDisabled() override { Say(GetObject().IsActive() ? "disabled, object active" : "disabled"); }
    void OnDestroyed() override { Say("destroyed"); }
    FIELDS(name)
};
REGISTER_COMPONENT(Talker)

struct Lifecycle : test::EngineTest {
    Lifecycle() { said.clear(); }
};

using Words = std::vector<std::string>;

TEST_F(Lifecycle, FirstFrameComesAfterTheCallersInitAndBeforeTheFirstStep) {
    struct Maker : Component {
        void OnFrame() override {
            if (made) return;
            made = &MakeObject("ball").Add<Talker>();
            made->Say("init");
        }
        Ref<Talker> made;
    };
    MakeObject("maker").Add<Maker>();
    Step(2, 0.02f);
    EXPECT_EQ(Said(), (Words{"t created", "t enabled", "t init", "t first", "t step"}));
}

struct Late : Talker {
    void OnFirstFrame() override { said.push_back(name); }
    void OnStep() override {}
};
struct Early : Late {
    static constexpr int FIRST_FRAME_ORDER = -100;
};

TEST_F(Lifecycle, FirstFramesRunByOrderNumberThenByCreation) {
    Object& object = MakeObject("o");
    object.Add<Late>().name = "1";
    object.Add<Early>().name = "2";
    object.Add<Late>().name = "3";
    Said();
    Step();
    EXPECT_EQ(Said(), (Words{"2", "1", "3"}));
}

TEST_F(Lifecycle, AnInactiveCopyIsCreatedWhenFirstActive) {
    Object& object = Make(R"({ "active": false, "components": { "Talker": { "name": "a" } } })");
    EXPECT_EQ(Said(), Words{});
    object.Get<Talker>()->name = "b";
    object.SetActive(true);
    EXPECT_EQ(Said(), (Words{"b created", "b enabled"}));
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(Said(), (Words{"b disabled", "b enabled"}));
}

TEST_F(Lifecycle, DisabledKnowsWhy) {
    Object& object = MakeObject("o");
    Talker& talker = object.Add<Talker>();
    Said();
    talker.SetEnabled(false);
    object.SetActive(false);
    object.SetActive(true);
    talker.SetEnabled(true);
    object.SetActive(false);
    EXPECT_EQ(Said(), (Words{"t disabled, object active", "t enabled", "t disabled"}));
}

TEST_F(Lifecycle, ATreeChangesItsFlagsFirstAndThenRunsParentsBeforeChildren) {
    Object& parent = Make(R"({ "active": false, "components": { "Talker": { "name": "p" } },
                               "children": [ { "components": { "Talker": { "name": "c" } } } ] })");
    Object* child = parent.Children()[0];
    parent.Get<Talker>()->also = [child](const std::string& moment) {
        if (moment == "created") EXPECT_TRUE(child->IsActive());
    };
    parent.SetActive(true);
    EXPECT_EQ(Said(), (Words{"p created", "p enabled", "c created", "c enabled"}));
}

TEST_F(Lifecycle, MomentsMayUndoThemselves) {
    Object& object = MakeObject("o");
    object.SetActive(false);
    Talker& talker = object.Add<Talker>();
    talker.also = [&](const std::string& moment) {
        if (moment == "enabled") talker.SetEnabled(false);
    };
    object.SetActive(true);
    Step();
    EXPECT_EQ(Said(), (Words{"t created", "t enabled", "t disabled, object active"}));
}

TEST_F(Lifecycle, EnabledComesAfterCreatedWhateverIsSwitchedMeanwhile) {
    Object& object = Make(R"({ "active": false, "components": { "Talker": { "enabled": false } } })");
    Talker& talker = *object.Get<Talker>();
    talker.also = [&](const std::string& moment) {
        if (moment != "created") return;
        talker.SetEnabled(true);
        object.SetActive(false);
        object.SetActive(true);
        said.push_back("end of created");
    };
    object.SetActive(true);
    EXPECT_EQ(Said(), (Words{"t created", "end of created", "t enabled"}));
}

TEST_F(Lifecycle, NobodyComesBackFromDestruction) {
    Object &object = MakeObject("o"), &other = MakeObject("other");
    Talker& talker = object.Add<Talker>();
    talker.also = [&](const std::string& moment) {
        if (moment != "disabled") return;
        object.SetActive(false);
        object.SetActive(true);
        object.SetParent(&other);
        DestroyNow(&object);
    };
    Said();
    Destroy(&object);
    EXPECT_TRUE(other.Children().empty());
    Step(2);
    EXPECT_EQ(Said(), (Words{"t disabled", "t destroyed"}));
}

TEST_F(Lifecycle, AChildMayDestroyItsParentWhileItIsDestroyed) {
    Object& parent = Make(R"({ "components": { "Talker": { "name": "p" } },
                               "children": [ { "components": { "Talker": { "name": "a" }, "Talker#2": { "name": "b" } } } ] })");
    Object* child = parent.Children()[0];
    child->Get<Talker>()->also = [&](const std::string& moment) {
        if (moment == "disabled") Destroy(&parent);
    };
    Said();
    Destroy(child);
    EXPECT_EQ(Said(), (Words{"a disabled", "p disabled", "b disabled"}));
    Step();
    EXPECT_EQ(Said(), (Words{"p destroyed", "a destroyed", "b destroyed"}));
}

TEST_F(Lifecycle, ParentNoticesReachTheWholeMovedTree) {
    struct Mover : Component {
        void OnBeforeParentChange() override {
            said.push_back(GetObject().Name() + " leaves " + (GetObject().GetInParents<Talker>() ? "a talker" : "nobody"));
            if (also) also();
        }
        void OnParentChanged() override { said.push_back(GetObject().Name() + " came"); }
        std::function<void()> also;
    };
    Object &parent = MakeObject("p"), &moved = MakeObject("m"), &inactive = MakeObject("i", &moved);
    parent.Add<Talker>();
    inactive.SetActive(false);
    moved.Add<Mover>();
    inactive.Add<Mover>();
    Said();
    moved.SetParent(&parent);
    EXPECT_EQ(Said(), (Words{"m leaves nobody", "i leaves nobody", "m came", "i came"}));
    Copy(moved, &parent);
    EXPECT_EQ(Said(), Words{}) << "born under its parent";
    moved.Get<Mover>()->also = [&] { Destroy(&moved); };
    moved.SetParent(nullptr);
    EXPECT_EQ(Said(), (Words{"m leaves a talker"}));
    EXPECT_EQ(FindObject("m"), parent.Children()[0]) << "the copy alone is left";
}

struct Guest : Component {
    std::function<void()> also;
    void OnSceneChanged() override {
        said.push_back(GetObject().Name());
        if (also) also();
    }
};

TEST_F(Lifecycle, WhoHearsOfANewSceneMayChangeTheTree) {
    Object &kept = MakeObject("kept"), &moved = MakeObject("m"), &first = MakeObject("1", &moved), &second = MakeObject("2", &moved);
    kept.KeepThroughSceneChanges();
    first.Add<Guest>().also = [&] {
        Destroy(&second);
        for (int i = 0; i < 20; ++i) MakeObject("new", &moved);
    };
    moved.SetParent(&kept);
    EXPECT_EQ(moved.Children().size(), 21u);

    Object& root = MakeObject("r");
    root.Add<Guest>().also = [&] { Destroy(&root); };
    root.KeepThroughSceneChanges();
    Object& child = MakeObject("c");
    child.Add<Guest>().also = [&] { Destroy(&child); };
    child.SetParent(&kept);
    EXPECT_EQ(kept.Children(), std::vector{&moved}) << "no dead one comes back";
    EXPECT_EQ(kept.GetScene().Roots(), std::vector{&kept});
    EXPECT_EQ(Said(), (Words{"1", "r", "c"}));
    Step();
}

TEST_F(Lifecycle, NothingMovesBelowWhatIsBeingDestroyed) {
    Object &dying = MakeObject("dying"), &living = MakeObject("living");
    dying.Add<Talker>().also = [&](const std::string& moment) {
        if (moment == "destroyed") living.SetParent(&MakeObject("fresh", &dying));
    };
    ExpectLog("cannot become a child of the destroyed dying/fresh");
    Destroy(&dying);
    Step();
    EXPECT_EQ(FindObject("living"), &living);
}

TEST_F(Lifecycle, DeadAtOnceFreedLate) {
    Object& object = MakeObject("o");
    Talker& talker = object.Add<Talker>();
    Ref<Object> handle = &object;
    Said();
    talker.also = [&](const std::string& moment) {
        if (moment != "first") return;
        Destroy(&object);
        EXPECT_EQ(handle, nullptr);
        EXPECT_EQ(FindObject("o"), nullptr);
        talker.name = "still here";  // the component is freed only after the running moment, which may still use its members
        said.push_back(talker.name);
    };
    Step();
    EXPECT_EQ(Said(), (Words{"t first", "t disabled", "still here", "still here destroyed"}));
}

TEST_F(Lifecycle, ADyingTreeIsReadableFromInside) {
    Object& parent = Make(R"({ "components": { "Talker": { "name": "p" } },
                               "children": [ { "name": "c", "active": false, "components": { "Talker": {} } } ] })");
    Ref<Object> child = parent.Children()[0];
    bool asked = false;
    parent.Get<Talker>()->also = [&](const std::string& moment) {
        if (moment != "destroyed") return;
        asked = true;
        EXPECT_NE(child, nullptr);
        EXPECT_NE(parent.GetInChildren<Talker>(Inactive::Included), nullptr);
        EXPECT_EQ(parent.GetAllInChildren<Talker>(Inactive::Included).size(), 2u);
    };
    Destroy(&parent);
    EXPECT_EQ(child, nullptr);
    EXPECT_FALSE(asked);
    Step();
    EXPECT_TRUE(asked);
    EXPECT_EQ(child, nullptr);
}

TEST_F(Lifecycle, AComponentIsReplacedInOneFrame) {
    Object& object = MakeObject("pooled");
    Ref<Talker> old = &object.Add<Talker>();
    Destroy(old.Get());
    object.SetActive(false);
    object.SetActive(true);
    Talker& fresh = object.Add<Talker>();
    EXPECT_EQ(old, nullptr);
    EXPECT_EQ(object.Get<Talker>(), &fresh);
    EXPECT_EQ(object.GetAll<Talker>().size(), 1u);
    Step();
    EXPECT_EQ(object.Get<Talker>(), &fresh);
}

TEST_F(Lifecycle, AnExceptionEndsOneCallbackAlone) {
    Object& object = MakeObject("o");
    object.Add<Talker>().also = [](const std::string& moment) {
        if (moment == "first") throw std::runtime_error("oops");
    };
    object.Add<Talker>();
    Said();
    ExpectLog("o (Talker): OnFirstFrame failed: oops");
    Step();
    EXPECT_EQ(Said(), (Words{"t first", "t first"}));
}

TEST_F(Lifecycle, WhatADestroyedMomentDestroysGoesInTheSameSweep) {
    Object &a = MakeObject("a"), &b = MakeObject("b");
    a.Add<Talker>().also = [&b](const std::string& moment) {
        if (moment == "destroyed") Destroy(&b);
    };
    b.Add<Talker>().name = "b";
    Step();
    Said();
    Destroy(&a);
    Step(1, 0);
    EXPECT_EQ(Said(), (Words{"t disabled", "t destroyed", "b disabled", "b destroyed"}));
}

TEST_F(Lifecycle, DestroyNowRunsTheDestroyedMomentInsideTheCall) {
    Object& object = MakeObject("o");
    object.Add<Talker>();
    Said();
    DestroyNow(&object);
    EXPECT_EQ(Said(), (Words{"t disabled", "t destroyed"}));
    Step();
    EXPECT_EQ(Said(), Words{});
}

}  // namespace
