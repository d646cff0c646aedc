// The bases of tests that open and touch the game's real panels, at home or in a battle:
//
//     using VitalityPanelTest = test::HomeUiTest;
//     Open<VitalityPanel>(GUIConst::VITALITY_PANEL);
//     Tap("VitalityPanel/CommonCloseBtn");
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "archive/SceneController.h"
#include "engine/system/Screen.h"
#include "panels/UIManager.h"
#include "support/archive/GameTest.h"
#include "support/battle/BattleTest.h"
#include "support/ui/Fingers.h"
#include "ui/controls/UComponent.h"

namespace test {

/// Creates the UI that each scene of the game has: camera, root canvas and `UIManager`.
void MakeInterface();

/// Returns the text of the newest toast (`FlyHint`) on the screen; "" if there is none.
std::string NewestToast();

/// Changes the language to French and back to English. The test fails if a visible text doesn't change with it.
void ExpectWordsFollowTheLanguage();

template <class Test>
class WithPanels : public WithFingers<Test> {
protected:
    using WithFingers<Test>::WithFingers;

    Vantorel::UIManager& Panels() { return *Vantorel::UIManager::Instance(); }

    /// Opens the panel with this id, calls its `Init` with `info`, and runs a frame. Throws if there is no such panel of type `T`.
    template <class T>
    T& Open(std::string_view id, std::shared_ptr<Vantorel::BaseInfo> info = nullptr) {
        auto* panel = dynamic_cast<T*>(Panels().OpenUI(id));
        if (!panel) throw std::logic_error("there is no panel " + std::string(id));
        panel->Init(std::move(info));
        this->Step();
        return *panel;
    }

    /// Returns the widget at a path such as "MainPanel/MissionBtn": the panel's id, then the names of the objects below its root. Throws if there is
    /// none.
    template <class T = Lumora::UWidget>
    T& Widget(std::string_view path) {
        size_t slash = path.find('/');
        const Vantorel::BasePanel* panel = Panels().TryGetUIIns(path.substr(0, slash));
        T* found = !panel               ? nullptr
                   : slash == path.npos ? panel->GetObject().template Get<T>()
                                        : panel->root->template GetChildWithPath<T>(path.substr(slash + 1));
        if (!found) throw std::logic_error("there is no widget " + std::string(path));
        return *found;
    }

    using WithFingers<Test>::Tap;
    void Tap(std::string_view path) { Tap(Widget(path)); }
};

/// The base of tests at home. They start as a new player sees the home: with the panel of the home and the bar of tabs.
class HomeUiTest : public WithPanels<GameTest> {
protected:
    HomeUiTest();
    ~HomeUiTest() override { EndEngine(); }
};

class BattleUiTest : public WithPanels<BattleTest> {
protected:
    BattleUiTest();
};

}  // namespace test
