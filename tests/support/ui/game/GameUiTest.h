// Tests of home and battle with their real panels, which are opened and touched as in the game:
//
//     using PlayPanelTest = test::HomeUiTest;
//     auto& panel = Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(level));
//     Tap("PlayPanel/Card/Play");
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "archive/SceneController.h"
#include "engine/system/Screen.h"
#include "support/archive/GameTest.h"
#include "support/battle/BattleTest.h"
#include "support/ui/framework/Fingers.h"
#include "ui/framework/controls/UComponent.h"
#include "ui/game/UIManager.h"

namespace test {

/// Creates the camera, canvas and panel manager that each scene of the game has.
void MakeInterface();

/// Fails if a visible text stays the same when the player changes the language. Afterwards the language is English again.
void ExpectWordsFollowTheLanguage();

template <class Test>
class WithPanels : public WithFingers<Test> {
protected:
    using WithFingers<Test>::WithFingers;

    Vantorel::UIManager& Panels() { return *Vantorel::UIManager::Instance(); }

    /// Opens a panel, calls its `Init` and runs its first frame.
    template <class T>
    T& Open(std::string_view id, std::shared_ptr<Vantorel::BaseInfo> info = nullptr) {
        auto* panel = dynamic_cast<T*>(Panels().OpenUI(id));
        if (!panel) throw std::logic_error("there is no panel " + std::string(id));
        panel->Init(std::move(info));
        this->Step();
        return *panel;
    }

    /// Returns a widget by its panel's id and its path below the panel's root: "PlayPanel/Card/Play".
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

/// The home scene as a new player sees it: the home panel and the tabs are open.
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
