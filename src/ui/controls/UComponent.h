// A widget with named parts, such as a title and an icon, and with controllers: an `FController` is a named switch between states (called pages), and
// the widgets inside the component can look different in each state. Almost all controls derive from it.
//
// A widget follows only the controllers of the nearest component above it.
//
// The player can drag a component, or a copy or another widget in its place, and drop it on components that accept it. In the whole program only one
// component is dragged at a time.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/core/Defines.h"
#include "ui/core/FWidgetTemplate.h"
#include "ui/widgets/EventData.h"
#include "ui/widgets/FController.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UBaseImage;
class UBaseText;

class UComponent : public UWidget {
public:
    UComponent();
    ~UComponent() override;

    // --- Named parts, null if the component has none. They are found by their paths when the component is placed ---
    UBaseText* Title() const { return title_.Get(); }
    UBaseImage* Icon() const { return icon_.Get(); }
    UBaseImage* Background() const { return background_.Get(); }

    // --- Controllers. The first one of a name counts ---
    using Controllers = std::vector<std::shared_ptr<FController>>;
    const Controllers& GetControllers() const { return controllerList_; }
    /// Returns the component's first `FController` with this name; null if there is none.
    FController* GetController(std::string_view controllerName) const;
    bool TryChangePage(std::string_view controllerName, int pageIndex, bool isInstant = false, bool sendCallback = true);
    bool TryChangePage(std::string_view controllerName, FText pageName, bool isInstant = false, bool sendCallback = true);
    bool TryChangePage(std::string_view controllerName, std::string_view pageName, bool isInstant = false, bool sendCallback = true) {
        return TryChangePage(controllerName, FText(pageName), isInstant, sendCallback);
    }
    /// Returns the index of the current page (state) of the `FController` with this name; -1 if there is none.
    int CurrentPage(std::string_view controllerName) const;
    /// Turns the `FController` with the name `groupName` to the page (state) `index`, or to its last page if there is no such page.
    void SetGroupSelectedIndex(std::string_view groupName, int index, bool isInstant = false, bool sendCallback = true);
    void AddController(std::shared_ptr<FController> controller);
    void RemoveController(const FController& controller);
    /// Selects the page on which each `FController` starts. Called when the component is placed in the widget tree.
    void OnControllerInit();
    void InvokeTryChangePage(const std::string& controllerName, int pageIndex) { onTryChangePage.Invoke(controllerName, pageIndex); }

    /// Raised when an `FController` of the component was set to a page (state), even if that page was the current one already. Gets the controller's
    /// name and the index of the page.
    FAction<const std::string&, int> onTryChangePage;

    // --- Sounds. An empty url stands for the sound of `UIConfig` ---
    bool enabledOpenSound = false, enabledCloseSound = false;
    /// True: a sound starts when the component is shown. When it is hidden, `onStopSound` is called for this sound.
    bool enabledEnvironmentSound = false;
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl;

    // --- Dragging and dropping ---
    bool Draggable() const { return draggable_; }
    void SetDraggable(bool isDraggable);
    bool dropable = false;  ///< true: other components can be dropped on this one
    bool dynamicUpdateDropWidget = false;  ///< true: a drag looks for a component to drop this one on at every move, not only at its end
    bool useParentBounds = true;  ///< true: a dragged component stays inside its parent; false: it stays inside `dragBounds`
    /// A dragged component stays inside the rectangle of this object; null: it can go anywhere. If `useParentBounds` is true, each drag sets it to
    /// the parent.
    Ref<engine::Object> dragBounds;
    Ref<UWidget> dragReplacement;  ///< if set, a drag moves this widget instead of the component
    bool replicaSelf = false;  ///< true: a drag moves a copy of the component, while the component stays
    FWidgetTemplate dragReplica;  ///< if `replicaSelf` is off, a drag moves a copy of this template instead of the component; empty: no copy
    bool autoReplicaSize = false;  ///< true: the copy that a drag moves gets the size of the component
    std::vector<std::string> replicaExcludePathList;  ///< paths of the parts that are hidden in the copy that a drag moves
    bool customReplicaDestroy = false;  ///< true: the copy that a drag moves isn't destroyed afterwards; a listener of `onEndDrag` takes it over
    float replicaDestroyDelay = 0;  ///< seconds from the end of a drag until the copy that it has moved is destroyed

    bool IsDragging() const { return isDragging_; }
    /// Ends a drag of this component without calling `onEndDrag`. The widget stays where it is. No-op if the component isn't dragged.
    void CancelDrag();
    UWidget* ReplicaWidget() const { return currentDrag_ ? currentDrag_->replica.Get() : nullptr; }
    /// The widget that a drag moves now, anywhere in the program. It may be a copy of the dragged component. Null if there is none.
    static UWidget* DraggingWidget();
    static UComponent* RawDraggingWidget();  ///< the component that is dragged now, even if a copy of it moves in its place; null if there is none

    /// Called before a drag begins; returns false to prevent it.
    std::function<bool(UComponent&, FPointerEventData&)> onValidateDrag;
    FAction<FPointerEventData&> onInitDrag, onBeginDrag;
    /// `onDrag` is raised at each movement of a drag, `onEndDrag` at its end. Both pass the component under the pointer that accepts drops; null
    /// if there is none. `onDrag` passes it only if `dynamicUpdateDropWidget` is true.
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

    /// `FindPart` returns the widget of type `T` at a path of object names below the component; null if there is none, or if the path is empty.
    template <class T>
    T* FindPart(const std::string& path) const {
        return path.empty() ? nullptr : GetChildWithPath<T>(path);
    }

    /// Starts or stops listening to drags, depending on `Draggable`. `isForced`: true if `Draggable` has changed, false at initialisation. Controls
    /// whose value follows the pointer, such as sliders, always listen.
    virtual void OnSetDraggable(bool isForced);
    virtual void OnWidgetInitDrag(FPointerEventData& eventData);
    virtual void OnWidgetBeginDrag(FPointerEventData& eventData);
    virtual void OnWidgetDrag(FPointerEventData& eventData);
    virtual void OnWidgetEndDrag(FPointerEventData& eventData);

    // --- For drags that only raise events, and move nothing ---
    void ListenToDrags(engine::Object& object);
    void InvokeInitDragEvent(FPointerEventData& eventData) { onInitDrag.Invoke(eventData); }
    void InvokeBeginDragEvent(FPointerEventData& eventData);
    void InvokeDragEvent(UWidget* dropWidget, FPointerEventData& eventData);
    void InvokeEndDragEvent(UWidget* dropWidget, FPointerEventData& eventData);
    /// Makes the dragged widget jump to the pointer at the next movement, so that the widget's pivot lies under the pointer. `place`: where the
    /// pointer is now, in world space.
    void RestartDragAt(const Vector3& place);
    void SetDragging(bool isDragging) { isDragging_ = isDragging; }

private:
    struct Drag {
        Vector3 widgetStart, pointerStart;  ///< where widget and pointer were when the drag began, in world space
        engine::Rect bounds;
        bool isBounded = false;
        Ref<UWidget> moved, replica;
    };
    void MakeReplica(Drag& drag);
    void EndReplica();
    void SetBounds(Drag& drag);
    void ReportDropWidget(UWidget* dropWidget);

    std::string titlePath_ = Defines::NAME_TITLE, iconPath_ = Defines::NAME_ICON, backgroundPath_ = Defines::NAME_BG;
    Ref<UBaseText> title_;
    Ref<UBaseImage> icon_, background_;
    Controllers controllerList_;

    bool draggable_ = false;
    bool isDragging_ = false;
    Ref<UWidget> dropWidget_;  ///< the component on which the dragged one would be dropped, as last reported to listeners
    std::unique_ptr<Drag> currentDrag_;
};

}  // namespace Lumora
