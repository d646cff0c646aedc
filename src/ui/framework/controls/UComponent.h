// A widget with parts and controllers of its own: what is inside it follows their pages. All controls derive from it.
//
// A page change reaches everything inside up to the next components. Those hear it too; what is inside them follows their own controllers.
//
// A component may be dragged, itself or something that stands for it, and dropped on components that accept it. In the whole program only
// one thing is dragged at a time.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/framework/core/Defines.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/framework/widgets/EventData.h"
#include "ui/framework/widgets/FController.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UBaseImage;
class UBaseText;

class UComponent : public UWidget {
public:
    UComponent();
    ~UComponent() override;

    // --- Parts, found by their paths when it is placed. An empty path: it has none ---
    UBaseText* Title() const { return title_.Get(); }
    UBaseImage* Icon() const { return icon_.Get(); }
    UBaseImage* Background() const { return background_.Get(); }

    // --- Controllers. The first one of a name counts ---
    using Controllers = std::vector<std::shared_ptr<FController>>;
    const Controllers& GetControllers() const { return controllerList_; }
    /// Null when there is none of this name.
    FController* GetController(std::string_view controllerName) const;
    bool TryChangePage(std::string_view controllerName, int pageIndex, bool isInstant = false, bool sendCallback = true);
    bool TryChangePage(std::string_view controllerName, FText pageName, bool isInstant = false, bool sendCallback = true);
    bool TryChangePage(std::string_view controllerName, std::string_view pageName, bool isInstant = false, bool sendCallback = true) {
        return TryChangePage(controllerName, FText(pageName), isInstant, sendCallback);
    }
    /// -1 when there is no such controller.
    int CurrentPage(std::string_view controllerName) const;
    /// Turns to a page; one that doesn't exist stands for the last.
    void SetGroupSelectedIndex(std::string_view groupName, int index, bool isInstant = false, bool sendCallback = true);
    void AddController(std::shared_ptr<FController> controller);
    void RemoveController(const FController& controller);
    /// By the widget tree, when it is placed.
    void OnControllerInit();
    void InvokeTryChangePage(const std::string& controllerName, int pageIndex) { onTryChangePage.Invoke(controllerName, pageIndex); }

    /// Somebody turned a page: the controller's name, and the page that is open now.
    FAction<const std::string&, int> onTryChangePage;

    // --- Sounds. One without a name of its own is the configured one ---
    bool enabledOpenSound = false, enabledCloseSound = false;
    bool enabledEnvironmentSound = false;  ///< as long as it is open
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl;

    // --- Dragging and dropping ---
    bool Draggable() const { return draggable_; }
    void SetDraggable(bool isDraggable);
    bool dropable = false;                 ///< accepts drops
    bool dynamicUpdateDropWidget = false;  ///< looks for where it would drop at every move, not only at the end
    bool useParentBounds = true;           ///< stays inside its parent,
    Ref<engine::Object> dragBounds;        ///< else inside this rectangle; null: anywhere
    Ref<UWidget> dragReplacement;          ///< moves in its place
    bool replicaSelf = false;              ///< a copy of it moves,
    FWidgetTemplate dragReplica;           ///< or a copy of this,
    bool autoReplicaSize = false;          ///< as large as what it stands for;
    std::vector<std::string> replicaExcludePathList;  ///< without these parts
    bool customReplicaDestroy = false;     ///< the copy belongs to whoever takes it over while `onEndDrag` runs
    float replicaDestroyDelay = 0;

    bool IsDragging() const { return isDragging_; }
    UWidget* ReplicaWidget() const { return currentDrag_ ? currentDrag_->replica.Get() : nullptr; }
    /// What moves under the finger, wherever in the program, and the component whose drag it is.
    static UWidget* DraggingWidget();
    static UComponent* RawDraggingWidget();

    /// Asked before a drag begins.
    std::function<bool(UComponent&, FPointerEventData&)> onValidateDrag;
    FAction<FPointerEventData&> onInitDrag, onBeginDrag;
    /// With the component on which it would drop, or did; null for none.
    FAction<UWidget*, FPointerEventData&> onDrag, onEndDrag;
    FAction<UWidget*> onEnterDropWidget, onExitDropWidget;

    FIELDS_AND(UWidget, titlePath_, iconPath_, backgroundPath_, controllerList_, enabledOpenSound, openSoundUrl, enabledCloseSound, closeSoundUrl,
               enabledEnvironmentSound, environmentSoundUrl, draggable_, dropable, dynamicUpdateDropWidget, useParentBounds, dragBounds,
               dragReplacement, replicaSelf, autoReplicaSize, dragReplica, customReplicaDestroy, replicaDestroyDelay, replicaExcludePathList)

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnDisableInRuntime() override;
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;
    void TryPlayOpenSound() override;
    void TryPlayCloseSound() override;

    /// A child by its path; null for an empty path, and when it is of another kind.
    template <class T>
    T* FindPart(const std::string& path) const {
        return path.empty() ? nullptr : GetChildWithPath<T>(path);
    }

    /// Listens to drags, if it can be dragged. Controls that follow the finger listen always.
    virtual void OnSetDraggable(bool isForced);
    virtual void OnWidgetInitDrag(FPointerEventData& eventData);
    virtual void OnWidgetBeginDrag(FPointerEventData& eventData);
    virtual void OnWidgetDrag(FPointerEventData& eventData);
    virtual void OnWidgetEndDrag(FPointerEventData& eventData);

    // For drags that only tell of themselves, and move nothing.
    void ListenToDrags(engine::Object& object);
    void InvokeInitDragEvent(FPointerEventData& eventData) { onInitDrag.Invoke(eventData); }
    void InvokeBeginDragEvent(FPointerEventData& eventData);
    void InvokeDragEvent(UWidget* dropWidget, FPointerEventData& eventData);
    void InvokeEndDragEvent(UWidget* dropWidget, FPointerEventData& eventData);
    /// From the next move on its pivot follows the pointer, from where both are now.
    void RestartDragAt(const Vector3& place);
    void SetDragging(bool isDragging) { isDragging_ = isDragging; }

private:
    /// Only while something is dragged.
    struct Drag {
        Vector3 widgetStart, pointerStart;  ///< in the world
        engine::Rect bounds;
        bool isBounded = false;
        Ref<UWidget> moved, replica;
    };
    void MakeReplica(Drag& drag);
    void EndReplica();
    void SetBounds(Drag& drag);
    void ReportDropWidget(UWidget* dropWidget);
    void ResetDraggable();

    std::string titlePath_ = Defines::NAME_TITLE, iconPath_ = Defines::NAME_ICON, backgroundPath_ = Defines::NAME_BG;
    Ref<UBaseText> title_;
    Ref<UBaseImage> icon_, background_;
    Controllers controllerList_;

    bool draggable_ = false;
    bool isDragging_ = false;
    Ref<UWidget> dropWidget_;  ///< that was reported last
    std::unique_ptr<Drag> currentDrag_;
};

}  // namespace Lumora
