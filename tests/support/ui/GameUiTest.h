// Home and battle with their real panels, and fingers on them. A panel opens as the game opens it:
//
//     using PlayPanelTest = test::HomeUiTest;
//     auto& panel = Open<PlayPanel>(GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(level));
//     Tap("PlayPanel/Card/Play");
#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "archive/SceneController.h"
#include "engine/system/Screen.h"
#include "support/game/BattleTest.h"
#include "support/game/GameTest.h"
#include "ui/framework/controls/UComponent.h"
#include "ui/game/UIManager.h"

namespace test {

/// The middle of a widget in pixels of the screen, and a place so many of its units beside it.
engine::Vector2 PlaceOnScreen(const Lumora::UWidget& widget, engine::Vector2 beside = {});
/// The camera, canvas and panel manager that each scene of the game has.
void MakeInterface();

template <class Test>
class WithPanels : public Test {
protected:
    using Test::Test;

    Vantorel::UIManager& Panels() { return *Vantorel::UIManager::Instance(); }

    /// With its `Init` and its first frame.
    template <class T>
    T& Open(std::string_view id, std::shared_ptr<Vantorel::BaseInfo> info = nullptr) {
        auto* panel = dynamic_cast<T*>(Panels().OpenUI(id));
        if (!panel) throw std::logic_error("there is no panel " + std::string(id));
        panel->Init(std::move(info));
        this->Step();
        return *panel;
    }

    /// By the panel's id and the path below its root: "PlayPanel/Card/Play".
    template <class T = Lumora::UWidget>
    T& Widget(std::string_view path) {
        size_t slash = path.find('/');
        const Vantorel::BasePanel* panel = Panels().TryGetUIIns(path.substr(0, slash));
        T* found = !panel ? nullptr : slash == path.npos ? panel->GetObject().template Get<T>() : panel->root->template GetChildWithPath<T>(path.substr(slash + 1));
        if (!found) throw std::logic_error("there is no widget " + std::string(path));
        return *found;
    }

    // Each step takes a frame.
    void Press(const Lumora::UWidget& widget, engine::Vector2 beside = {}, int finger = 0) { Put(engine::TouchPhase::Began, PlaceOnScreen(widget, beside), finger); }
    void Move(const Lumora::UWidget& widget, engine::Vector2 beside, int finger = 0) { Put(engine::TouchPhase::Moved, PlaceOnScreen(widget, beside), finger); }
    void Lift(int finger = 0) { Put(engine::TouchPhase::Ended, places_[finger], finger); }
    void Tap(const Lumora::UWidget& widget) {
        Press(widget);
        Lift();
    }
    void Tap(std::string_view path) { Tap(Widget(path)); }

private:
    void Put(engine::TouchPhase phase, engine::Vector2 place, int finger) {
        this->Touch(phase, places_[finger] = place, finger);
        this->Step();
    }
    std::map<int, engine::Vector2> places_;
};

/// The home scene as a new player sees it: its tabs and the home are open.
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
