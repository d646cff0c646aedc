#include "engine/system/JavaBridge.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"
#include "engine/system/Notifications.h"
#include "support/engine/EngineTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

using JavaBridge = test::EngineTest;

struct Kit : JavaObject {
    JavaValue Call(std::string_view method, const std::vector<JavaValue>& arguments) override {
        if (method == "getInst") return std::make_shared<Kit>();
        if (method == "length") return static_cast<int32_t>(std::get<std::string>(arguments.at(0)).size());
        throw std::runtime_error("no such method");
    }
};

struct Hearer : Component, MessageReceiver {
    std::vector<std::string> heard;
    void OnMessage(std::string_view method, const std::string& text) override { heard.push_back(std::string(method) + text); }
};

}  // namespace

TEST_F(JavaBridge, ABrokenKitEndsNobody) {
    ProvideJavaClass("com.toys.Kit", std::make_shared<Kit>());
    auto kit = CallJava<JavaHandle>(FindJavaClass("com.toys.Kit"), "getInst");
    EXPECT_EQ(CallJava<int32_t>(kit, "length", "four"), 4);
    ExpectLog("length: its result has another type");
    EXPECT_EQ(CallJava<std::string>(kit, "length", "four"), "");
    ExpectLog("sing: no such method");
    CallJava(kit, "sing");
    ExpectLog("no Java class com.toys.Drum");
    ExpectLog("beat: there is no object to call");
    EXPECT_FALSE(CallJava<bool>(FindJavaClass("com.toys.Drum"), "beat"));
}

TEST_F(JavaBridge, MessagesArriveInOrderInTheNextFrame) {
    Hearer& hearer = Make(R"({"name": "ear"})").Add<Hearer>();
    SendObjectMessage("ear", "say", "1");
    SendObjectMessage("ear", "say", "2");
    EXPECT_TRUE(hearer.heard.empty());
    Step();
    EXPECT_THAT(hearer.heard, ElementsAre("say1", "say2"));
    ExpectLog("no object nose");
    SendObjectMessage("nose", "say");
    Step();
}

TEST_F(JavaBridge, NotificationsWaitForTheirTimeOnAChannel) {
    auto& notes = Make(R"({"name": "notes"})").Add<NotificationManager>();
    EXPECT_FALSE(notes.Schedule({.id = 1, .group = "toys"}));
    notes.Initialise({{.id = "toys"}});
    for (int id : {1, 2, 1}) EXPECT_TRUE(notes.Schedule({.id = id, .title = "Hello", .group = "toys", .deliveryTime = Time::DeviceUtc() + 5 * id}));
    EXPECT_EQ(notes.Pending().size(), 2u) << "a new one takes the place of its number";
    Run(6);
    ASSERT_EQ(notes.Pending().size(), 1u);
    notes.Cancel(2);
    EXPECT_TRUE(notes.Pending().empty());
}
