// Pages with a button for each function of the publisher's kits: accounts and sharing, the crash reporter, the push service.
#include <fmt/core.h>

#include <cstdlib>
#include <functional>
#include <nlohmann/json.hpp>
#include <utility>
#include <vector>

#include "Sample.h"
#include "app/publisher/Publisher.h"
#include "core/ServiceSettings.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/App.h"
#include "engine/system/JavaBridge.h"
#include "engine/system/Keyboard.h"
#include "platform/crash/CrashHandler.h"
#include "platform/push/Beacora.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/sdk/SdkQz3.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UInputField.h"
#include "ui/drawables/UText.h"

using namespace Lumora;
using namespace Vantorel;

namespace {

constexpr float SCREEN_WIDTH = 1080, SCREEN_HEIGHT = 1920, WIDTH = SCREEN_WIDTH / 3.5f, HEIGHT = WIDTH / 3, MARGIN = 10;

/// A page with a column of buttons. The keys Escape and Home end the app.
class DemoPage : public engine::Component {
public:
    void OnFrame() override {
        if (!engine::Keyboard::WentDown(engine::Key::Escape) && !engine::Keyboard::WentDown(engine::Key::Home)) return;
        OnLeave();
        engine::App::Quit();
    }

protected:
    virtual void OnLeave() {}

    using Buttons = std::vector<std::pair<const char*, std::function<void()>>>;
    static void ShowButtons(const Buttons& buttons, float top = MARGIN) {
        for (size_t i = 0; i < buttons.size(); ++i) {
            UButton& button = PutButton(buttons[i].first, UWidget::RootCanvas()->GetObject(),
                                        {MARGIN, -((HEIGHT + MARGIN) * static_cast<float>(i) + top)}, {WIDTH, HEIGHT});
            button.onClick.AddListener([press = buttons[i].second](auto&&...) { press(); });
        }
    }
    /// Copies a template of `ui/` to `parent`. `place`: position of its upper left corner, from the upper left corner of `parent`.
    template <class T>
    static T& Put(const char* name, engine::Object& parent, engine::Vector2 place, engine::Vector2 size) {
        T& widget = *engine::Copy(*engine::Load<engine::Template>(std::string("ui/") + name), &parent).Get<T>();
        engine::RectTransform& rect = *widget.GetRectTransform();
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetPivot({0, 1});
        rect.SetAnchoredPosition(place);
        rect.SetSizeDelta(size);
        return widget;
    }
    static UButton& PutButton(const char* title, engine::Object& parent, engine::Vector2 place, engine::Vector2 size) {
        UButton& button = Put<UButton>("button_blue", parent, place, size);
        button.Title()->SetText(title);
        return button;
    }
};

/// The page of the account kit. Beside the buttons it shows the kit's answers, the latest one at the top.
class DEMO final : public DemoPage, public engine::MessageReceiver {
public:
    void OnCreated() override {
        message_ = &Put<UText>("text/sentence", UWidget::RootCanvas()->GetObject(), {WIDTH + 4 * MARGIN, -2 * MARGIN},
                               {SCREEN_WIDTH - 5 * MARGIN - WIDTH, SCREEN_HEIGHT - 4 * MARGIN});
        SetMessage("====kqInit====");
        sdk_.setCallbackModule("RObj");
        sdk_.init();
        sdk_.setPropStr("WRITE_LOCAL_SDK_LOG_FILE", "1");
        sdk_.setPropStr("SDK_OPEN_LOG_URL", "http://127.0.0.2:9999/save_log");
        sdk_.setPropStr("GATEVOX_GATE3", "1");
        sdk_.setPropStr("GATEVOX_GATE3_URL", ServiceSettings::Get().gateway);
        sdk_.setPropStr("USERINFO_HOSTID", "600");
        ShowButtons({{"Login", [this] { sdk_.kqLogin(); }},
                     {"Logout", [this] { sdk_.kqLogout(); }},
                     {"CompactView", [this] { sdk_.kqShowCompactView(true); }},
                     {"WebView", [this] { sdk_.kqOpenWebView("https://survey.keldrune.invalid/"); }},
                     {"Scan", [this] { sdk_.kqPresentQRCodeScanner(); }},
                     {"ManagerView", [this] { sdk_.kqOpenManager(); }},
                     {"ExtendFunc", [this] { ShowInput(); }},
                     {"OpenExitView", [this] { Leave(); }},
                     {"HasNotification",
                      [this] { SetMessage(fmt::format("You have {} notifications", sdk_.kqHasNotification() ? "" : "no")); }},
                     {"ZvShare",
                      [this] {
                          sdk_.kqShare({.type = "TYPE_LINK",
                                        .title = "hello",
                                        .desc = "hello world.",
                                        .text = "hi, chiken....",
                                        .link = "https://loft.keldrune.invalid/",
                                        .shareChannel = 102});
                      }},
                     {"ClearLog", [this] { log_.clear(), message_->SetText(""); }}});
    }
    void OnFrame() override {
        DemoPage::OnFrame();
        sdk_.kqRunLoop(0.5f);
    }
    void OnMessage(std::string_view method, const std::string& text) override { SetMessage(std::string(method) + " " + text); }

    void SetMessage(const std::string& message) {
        log_ = message + "\n" + log_;
        message_->SetText(log_);
    }
    void ShowFloatBtn() { sdk_.kqSetFloatBtnVisible(true); }
    void HideFloatBtn() { sdk_.kqSetFloatBtnVisible(false); }

private:
    void OnLeave() override {
        if (sdk_.hasFeature("FEATURE_EXIT_VIEW")) sdk_.kqOpenExitView();
        else sdk_.exit();
    }
    void Leave() {
        if (sdk_.hasFeature("FEATURE_EXIT_VIEW")) return sdk_.kqOpenExitView();
        sdk_.exit();
        engine::App::Quit();
    }
    /// Shows a field for a JSON text at the right edge, with a button that sends it to the kit.
    void ShowInput() {
        if (box_) return;
        engine::Vector2 size{SCREEN_WIDTH * 2 / 3, SCREEN_HEIGHT * 4 / 5};
        UComponent& box = Put<UComponent>("card", UWidget::RootCanvas()->GetObject(), {SCREEN_WIDTH - size.x, -(SCREEN_HEIGHT - size.y) / 2}, size);
        box_ = &box.GetObject();
        box.Title()->SetText("Please input json string");
        auto& field = Put<UInputField>("input_multi", *box_, {size.x * 0.1f, -size.y * 0.1f}, size * 0.8f);
        engine::Vector2 press{size.x / 5, size.x / 15};
        PutButton("ExtendFunc", *box_, {(size.x - press.x) / 2, press.y - size.y}, press).onClick.AddListener([this, &field](auto&&...) {
            sdk_.kqExtendFunc(field.Text());
            engine::Destroy(box_.Get());
        });
    }

    SdkQz3& sdk_ = SdkQz3::inst();
    std::string log_ = "Hello World";
    engine::Ref<UText> message_;
    engine::Ref<engine::Object> box_;
};

/// The page of the crash reporter.
class SnagwardTest final : public DemoPage {
public:
    void OnCreated() override {
        CrashHandler::log("=======crashHandleInit===========");
        constexpr float TOP = 100;
        ShowButtons({{"InitParams", [this] { InitParams(); }},
                     {"StartSnagward", [this] { reporter_.StartSnagward(); }},
                     {"CreateCrash", [] { std::abort(); }},
                     {"PostFiles",
                      [this] {
                          reporter_.PostFile({"test.log", "", "my test log"},
                                             {{"minortest-Key.log", "", "minor log 1"}, {"minortest-value.log", "", "minor log 2"}},
                                             CrashHandler::ERRTYPE_SCRIPT_WARN);
                      }},
                     {"SetCrashCallback", [this] { reporter_.SetCrashCallback(&OnCrash); }}},
                    TOP);
    }

private:
    void InitParams() {
        reporter_.init();
        for (auto [name, value] : {std::pair{"project", "loft"}, {"engine_version", "1.2.9"}, {"res_version", "1.2.10"}})
            reporter_.SetParam(name, value);
        reporter_.SetParam("appkey", ServiceSettings::Key("CRASH_APP_KEY"));
        for (auto [name, value] : {std::pair{"channel", "keldrune"}, {"account", "toy"}, {"server_name", "loft"}, {"username", "Tovik"},
                                   {"uid", "123456"}, {"error_type", "QZ3_ERROR"}})
            reporter_.SetParam(name, value);
        reporter_.SetCrashCallback(&OnCrash);
    }
    static void OnCrash() {
        CrashHandler::log("crash!!!!!!!");
        CrashHandler::GetInstance().AddFile({{"test-crash.log", "", "crash log"}, {"stack.log", "", "crash stack"}});
    }
    CrashHandler& reporter_ = CrashHandler::GetInstance();
};

/// The page of the push service.
class BeacoraDemo final : public DemoPage {
public:
    void OnCreated() override {
        Beacora::log("=======beacorainit===========");
        ShowButtons({{"StartBeacora",
                      [this] {
                          push_.setSupportForegroundMode(true);
                          push_.setLogLevel(Beacora::LogLevel::LogLevelTTY);
                          push_.init("loft", ServiceSettings::Key("PUSH_CLIENT_KEY"));
                      }},
                     {"getToken", [this] { Beacora::log("GetToken=" + push_.getToken()); }},
                     {"Setting", [this] { push_.goToNotificationSetting(); }},
                     {"bindAccount", [this] { push_.bindAccount("123abc", false, false); }},
                     {"unbindAccount", [this] { push_.unbindAccount("123abc"); }},
                     {"OnceDelayPush", [this] { Ring("oncedelay", "oncedelay", [this](auto& id) { push_.setOnceLater(id, 30); }); }},
                     {"OncePush", [this] { RingAtTeaTime("once", "once", [this](auto& id) { push_.setOnce(id, 2021, 4, 25); }); }},
                     {"WeekPush", [this] { RingAtTeaTime("weekrepeat", "week", [this](auto& id) { push_.setWeekRepeat(id, 3); }); }},
                     {"MonthPush", [this] { RingAtTeaTime("monthrepeat", "month", [this](auto& id) { push_.setMonthRepeat(id, 16); }); }},
                     {"RemoveAlarm", [this] { push_.removeAlarm("com.local.beacora.oncedelay"); }},
                     {"RemoveAllAlarm", [this] { push_.removeAllAlarms(); }},
                     {"CheckDevice", [this] { CheckNotifyCallback(push_.checkNotifySetting()); }}});
    }
    static void CheckNotifyCallback(bool isAllowed) { Beacora::log(fmt::format("Demo isAllowed={}", isAllowed)); }

private:
    using Setter = std::function<void(const std::string& id)>;
    void Ring(const std::string& name, const std::string& title, const Setter& setDays) {
        std::string id = "com.local.beacora." + name;
        bool hasWeekday = title == "week" || title == "month";
        push_.newAlarm(id, title + " title", title + (hasWeekday ? "day msg" : " msg"), "");
        setDays(id);
        push_.startAlarm(id);
    }
    void RingAtTeaTime(const std::string& name, const std::string& title, const Setter& setDays) {
        Ring(name, title, [&](const std::string& id) {
            push_.setAlarmTime(id, 16, 43, 30, "");
            setDays(id);
        });
    }
    Beacora& push_ = Beacora::GetInstance();
};

template <class Page>
void Show(const char* object) {
    InstallPublisher();
    samples::MakeInterface();
    engine::MakeObject(object).Add<Page>();
}

/// An advert, which the kit shows over the game.
SAMPLE(advert, 1.5f) {
    InstallPublisher();
    SdkQz3::inst().kqExtendFunc(R"({"methodId": "showAd", "goodsId": "1", "goodsCount": 1})");
}
SAMPLE(legal_page, 0.5f) {
    InstallPublisher();
    SdkMgr::inst().OpenPrivacyProtocol();
}

SAMPLE(demo_accounts, 0.5f) { Show<DEMO>("RObj"); }
SAMPLE(demo_crashes, 0.5f) { Show<SnagwardTest>("Crashes"); }
SAMPLE(demo_push, 0.5f) { Show<BeacoraDemo>("Push"); }

}  // namespace
