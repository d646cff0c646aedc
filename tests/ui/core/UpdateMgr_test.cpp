#include "ui/core/UpdateMgr.h"

#include <gmock/gmock.h>

#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"
#include "support/engine/EngineTest.h"
#include "ui/core/Defines.h"

namespace Lumora {
namespace {

class UpdateMgrTest : public test::EngineTest {
protected:
    ~UpdateMgrTest() override { engine::ResetStatics(); }

    /// Returns a callback that appends `name` to `heard`, and then calls `work`.
    UpdateMgr::Action Writing(char name, std::function<void()> work = nullptr) {
        return [this, name, work] {
            heard += name;
            if (work) work();
        };
    }
    std::string NextFrame() {
        heard.clear();
        Step();
        return heard;
    }
    std::string heard;
};

TEST_F(UpdateMgrTest, RunsEachCallbackOnceAFrameUntilItIsTakenOut) {
    auto a = Writing('a'), late = Writing('l');
    UpdateMgr::RegisterForLateUpdate(late);
    UpdateMgr::RegisterForUpdate(a);
    UpdateMgr::RegisterForUpdate(a);
    EXPECT_EQ(NextFrame(), "al");
    UpdateMgr::UnRegisterForUpdate(a);
    EXPECT_EQ(NextFrame(), "l");
}

// Callbacks run in the reverse order of their registration.
TEST_F(UpdateMgrTest, TheLastRequestWithinAPassCounts) {
    auto later = Writing('x'), again = Writing('b'), gone = Writing('g');
    UpdateMgr::Action a = Writing('a', [&] {
        UpdateMgr::RegisterForUpdate(later);
        UpdateMgr::UnRegisterForUpdate(again);
        UpdateMgr::RegisterForUpdate(again);
        UpdateMgr::UnRegisterForUpdate(gone);
        UpdateMgr::UnRegisterForUpdate(a);
    });
    for (const auto& action : {again, gone, a}) UpdateMgr::RegisterForUpdate(action);
    EXPECT_EQ(NextFrame(), "ab");
    EXPECT_EQ(NextFrame(), "xb");
}

TEST_F(UpdateMgrTest, AFailureEndsItsOwnCallbackOnly) {
    UpdateMgr::RegisterForUpdate(Writing('a'));
    UpdateMgr::RegisterForUpdate(Writing('b', [] { throw std::runtime_error("broken"); }));
    ExpectLog("broken");
    EXPECT_EQ(NextFrame(), "ba");
}

TEST_F(UpdateMgrTest, SurvivesTheFrameworksRoot) {
    UpdateMgr::RegisterForUpdate(Writing('a'));
    engine::DestroyNow(&Defines::Root());
    EXPECT_EQ(NextFrame(), "");
    UpdateMgr::RegisterForUpdate(Writing('b'));
    EXPECT_EQ(NextFrame(), "ba");
}

}  // namespace
}  // namespace Lumora
