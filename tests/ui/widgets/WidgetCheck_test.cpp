#include "ui/widgets/WidgetCheck.h"

#include <fmt/core.h>

#include "support/ui/UiTest.h"

namespace Lumora {
namespace {

class WidgetCheckTest : public test::UiTest {
protected:
    /// Checks a widget with these fields, within a button that has the pages "normal" and "pressed".
    void Check(const std::string& fields) {
        std::string text = R"({ "name": "Button", "rect": {}, "components": { "UComponent": { "controllerList": [
            { "controllerName": "button", "pages": ["normal", "pressed"] } ] } }, "children": [
            { "name": "Face", "rect": {}, "components": { "UWidget": { )" +
                           fields + " } } } ] }";
        auto button = engine::ParseTemplate(text, "test");
        CheckWidgets(*button->Prototype(), "ui/button.json");
    }
};

TEST_F(WidgetCheckTest, ARightOneIsSilent) {
    Check(R"("activeCtrl": { "controllerName": "button", "selectPages": [1] }, "attrCtrls": [
        { "classType": "CT_AnchorPosition", "controllerName": "button", "paginatedBaseData": ["0|0|0|", "0|-6|0|"] }, { "classType": "CT_Opacity", "controllerName": "button", "paginatedBaseData": ["", "0.5|"] } ])");
}

TEST_F(WidgetCheckTest, MistakesAreNamedWithFilePathAndField) {
    struct Case {
        const char *fields, *problem;
    } cases[] = {
        {R"("activeCtrl": { "controllerName": "buton" })",
         R"(ui/button.json: Button/Face: UWidget.activeCtrl.controllerName: Button has no controller "buton")"},
        {R"("activeCtrl": { "controllerName": "button", "selectPages": [2] })", "activeCtrl.selectPages: the controller has only 2 pages"},
        {R"("attrCtrls": [ { "classType": "CT_Opacity", "controllerName": "button", "paginatedBaseData": ["1|", "1|", "1|"] } ])",
         "attrCtrls[0]: has values for 3 pages, but the controller has only 2"},
        {R"("attrCtrls": [ { "classType": "CT_Scale", "paginatedBaseData": ["", "1|x|1|"] } ])",
         R"(attrCtrls[0].paginatedBaseData[1]: expected a number, found "x" in "1|x|1|")"},
        {R"("attrCtrls": [ { "classType": "CT_Scale", "paginatedBaseData": ["1|1|1|1|"] } ])", "expected 3 values for CT_Scale, found 4"},
        {R"("attrCtrls": [ { "classType": "CT_Interactable", "paginatedBaseData": ["1|"] } ])", "a UWidget has no CT_Interactable"},
        {R"("callbackEvents": [ { "invokeTime": "Show", "staticMethod": { "methodName": "DoMagic" } } ])",
         R"(callbackEvents[0].staticMethod: there is no method "DoMagic")"},
    };
    for (const Case& c : cases) {
        ExpectLog(c.problem);
        Check(c.fields);
    }
}

TEST_F(WidgetCheckTest, AButtonThatWouldBeSilent) {
    auto button =
        engine::ParseTemplate(R"({ "rect": {}, "components": { "UButton": { "visibility": "HitTestInvisible", "clickSoundUrl": "ui/clack" } } })",
                              "test");
    ExpectLog(R"(UButton.clickSoundUrl: there is no sound "ui/clack")");
    CheckWidgets(*button->Prototype(), "ui/button.json");
}

TEST_F(WidgetCheckTest, NamesThatNobodyHas) {
    struct Case {
        const char *component, *problem;
    } cases[] = {
        {R"("UButton": { "visibility": "HitTestInvisible", "buttonControllerName": "tabs" })",
         R"(Card/Part: UButton.buttonControllerName: Card has no controller "tabs")"},
        {R"("UButton": { "visibility": "HitTestInvisible", "titlePath": "Titel" })", R"(UButton.titlePath: there is no child "Titel")"},
        {R"("UButton": { "visibility": "HitTestInvisible", "templateKey": "dott" })", R"(UButton.templateKey: there is no badge "dott")"},
        {R"("UButton": {})", "Card/Part: UButton: can't be touched"},
        {R"("UInputField": { "visibility": "HitTestInvisible" })", R"(UInputField.inputTextPath: there is no child "InputText" with a UText)"},
        {R"("UList": { "tabControllerName": "tabs" })", R"(UList.tabControllerName: Card has no controller "tabs")"},
        {R"("UList": { "scrollTool": { "pagination": "." } })", "scrollTool.pagination: has no effect unless enabledPagination is true"},
        {R"("UTabRect": { "tabControllerName": "tabs" })", R"(UTabRect.tabControllerName: Card has no controller "tabs")"},
        {R"("UScrollRect": { "pageControllerName": "step" })", R"(UScrollRect.pageControllerName: Card has no controller "step")"},
        {R"("UText": { "styleName": "headline" })", R"(UText.styleName: there is no style "headline")"},
        {R"("UText": { "richTextThemeName": "creme" })", R"(UText.richTextThemeName: there is no theme "creme")"},
        {R"("UModel": { "renderModelUrl": "models/tap" })", R"(UModel.renderModelUrl: there is no template "models/tap")"},
    };
    for (const Case& c : cases) {
        auto card = engine::ParseTemplate(std::string(R"({ "name": "Card", "rect": {}, "components": { "UComponent": {} }, "children": [
            { "name": "Part", "rect": {}, "components": { )") +
                                              c.component + " } } ] }",
                                          "test");
        ExpectLog(c.problem);
        CheckWidgets(*card->Prototype(), "ui/card.json");
    }
}

TEST_F(WidgetCheckTest, APictureWithoutARectangle) {
    auto picture = engine::ParseTemplate(R"({ "name": "Picture", "components": { "UImage": {} } })", "test");
    ExpectLog("ui/picture.json: Picture: UImage: its object needs a \"rect\"");
    CheckWidgets(*picture->Prototype(), "ui/picture.json");
}

TEST_F(WidgetCheckTest, TwoWidgetsOnOneObject) {
    for (const char* second : {"UImage", "URectMask"}) {
        auto tree =
            engine::ParseTemplate(fmt::format(R"({{ "name": "Card", "rect": {{}}, "components": {{ "UComponent": {{}}, "{}": {{}} }} }})", second),
                                  "test");
        ExpectLog(fmt::format("ui/card.json: Card: {}: needs an object of its own", second));
        CheckWidgets(*tree->Prototype(), "ui/card.json");
    }
}

}  // namespace
}  // namespace Lumora
