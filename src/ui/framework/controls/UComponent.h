// A widget with named parts, and with controllers whose pages the widgets inside it follow: see FController.h. All controls derive from it.
//
// A page change reaches everything inside up to the next components. Those hear of it, too; what is inside them follows their own controllers.
//
// A component can be dragged, or a copy or another widget in its place, and be dropped on components that accept it. In the whole program only one
// component is dragged at a time.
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

    // --- Parts, found by their paths when the component is placed. With an empty path there is none ---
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
    /// Turns a controller to a page; to its last one if there is no page with this index.
    void SetGroupSelectedIndex(std::string_view groupName, int index, bool isInstant = false, bool sendCallback = true);
    void AddController(std::shared_ptr<FController> controller);
    void RemoveController(const FController& controller);
    /// Called when the component is placed in the widget tree.
    void OnControllerInit();
    void InvokeTryChangePage(const std::string& controllerName, int pageIndex) { onTryChangePage.Invoke(controllerName, pageIndex); }

    /// A page was turned: the controller's name, and the index of its new page.
    FAction<const std::string&, int> onTryChangePage;

    // --- Sounds. An empty url stands for the sound of `UIConfig` ---
    bool enabledOpenSound = false, enabledCloseSound = false;
    bool enabledEnvironmentSound = false;  ///< plays for as long as the component is open
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl;

    // --- Dragging and dropping ---
    bool Draggable() const { return draggable_; }
    void SetDraggable(bool isDraggable);
    bool dropable = false;                 ///< accepts drops
    bool dynamicUpdateDropWidget = false;  ///< looks for the component below at every move, not only at the end of the drag
    bool useParentBounds = true;           ///< a dragged component stays inside its parent
    Ref<engine::Object> dragBounds;        ///< without `useParentBounds`: it stays inside this rectangle; null: anywhere
    Ref<UWidget> dragReplacement;          ///< this widget moves instead of the component
    bool replicaSelf = false;              ///< a copy of the component moves in its place
    FWidgetTemplate dragReplica;           ///< without `replicaSelf`: a copy of this template moves in its place; empty: none
    bool autoReplicaSize = false;          ///< the copy gets the size of the original
    std::vector<std::string> replicaExcludePathList;  ///< parts that the copy doesn't show
    bool customReplicaDestroy = false;     ///< the copy stays after the drag: a listener of `onEndDrag` takes it over
    float replicaDestroyDelay = 0;  ///< seconds

    bool IsDragging() const { return isDragging_; }
    UWidget* ReplicaWidget() const { return currentDrag_ ? currentDrag_->replica.Get() : nullptr; }
    /// The widget that is being dragged anywhere in the program, and the component to which that drag belongs; null if there is none.
    static UWidget* DraggingWidget();
    static UComponent* RawDraggingWidget();

    /// Asked before a drag begins; false prevents it.
    std::function<bool(UComponent&, FPointerEventData&)> onValidateDrag;
    FAction<FPointerEventData&> onInitDrag, onBeginDrag;
    /// With the component on which the dragged one would be dropped now, or was dropped; null if there is none.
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

    /// Starts listening to drags if the component is draggable, else stops it. Controls whose value follows the pointer always listen.
    virtual void OnSetDraggable(bool isForced);
    virtual void OnWidgetInitDrag(FPointerEventData& eventData);
    virtual void OnWidgetBeginDrag(FPointerEventData& eventData);
    virtual void OnWidgetDrag(FPointerEventData& eventData);
    virtual void OnWidgetEndDrag(FPointerEventData& eventData);

    // For drags that only raise events, and move nothing.
    void ListenToDrags(engine::Object& object);
    void InvokeInitDragEvent(FPointerEventData& eventData) { onInitDrag.Invoke(eventData); }
    void InvokeBeginDragEvent(FPointerEventData& eventData);
    void InvokeDragEvent(UWidget* dropWidget, FPointerEventData& eventData);
    void InvokeEndDragEvent(UWidget* dropWidget, FPointerEventData& eventData);
    /// Lets the dragged widget jump under the pointer, which is at `place`: from the next move on, its pivot is where the pointer is.
    void RestartDragAt(const Vector3& place);
    void SetDragging(bool isDragging) { isDragging_ = isDragging; }

private:
    /// The state of a running drag.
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
    Ref<UWidget> dropWidget_;  ///< the component below the drag, as last reported
    std::unique_ptr<Drag> currentDrag_;
};

}  // namespace Lumora
