#pragma once
#include "core/Engine.h"
#include <any>

namespace engine {
class Canvas;
class CanvasGroup;
}

// An object of a screen that code finds by a name.
struct NamedReference {
    std::string m_referenceName;
    Ref<Object> m_referenceValue;

    DESCRIBE(NamedReference, void, m_referenceName, m_referenceValue)
};

// The base of every screen: a canvas that is shown and hidden, and hears the back key meanwhile. Its object stays
// active, and has a canvas that is authored disabled and a canvas group. Overrides of the hooks call those of the base.
class KanvuRoot : public Component {
public:
    ENUMERATION(OpenState, Hidden, Opening, Showing, Closing)
    static constexpr std::string_view SafeZoneName = "SafeZone", UIOutsideSafeZoneTag = "UI_OutsideSafeZone";

    const std::string& Identifier() const { return m_identifier; }
    Ref<CanvasGroup> PageCanvasGroup() const { return m_canvasGroup; }
    bool IsHidden() const { return m_OpenState == OpenState::Hidden; }
    bool IsShowing() const { return m_OpenState == OpenState::Showing; }
    void SetInteractable(bool interactable);
    Ref<Object> GetNamedReference(std::string_view name) const;
    Listeners<>& OnShow() { return m_onShow; }

    // What the parameters hold is a matter between the caller and the subclass.
    void Show(const std::any& parameters = {});
    void Hide();
    // Asks the screen's manager to take it away.
    virtual void Close() { Hide(); }
    // Show and Hide end with these; a subclass that animates overrides them and calls them later.
    virtual void ShowComplete();
    virtual void HideComplete();
    // True if it has consumed the press.
    virtual bool OnBackButton() { return false; }

protected:
    void OnCreate() override;
    void OnStart() override;

    // A screen's own part of Show and Hide. Each runs once for a showing, however often the screen is asked.
    virtual void BeforeShow(const std::any& /*parameters*/) {} // its objects are still off: fill what they will read
    virtual void AfterShow(const std::any& /*parameters*/) {}  // not if it was closed again on the way
    virtual void BeforeHide() {}
    virtual void AfterHide() {}
    // A routine that ends at the latest when the screen hides.
    Ref<Running> StartWhileShown(Routine routine);

    virtual void AddBackButtonListener() = 0;
    virtual void RemoveBackButtonListener() = 0;
    void ListenToBackButton(int priority);
    void StopListeningToBackButton(int priority);

    // Authored
    std::string m_identifier;
    CallbackList<> m_onShow, m_onShowComplete, m_onHide, m_onHideComplete;
    std::vector<Ref<Object>> m_objectsToActivate; // on while it shows; by default an inactive SafeZone/Content
    std::vector<NamedReference> m_namedReferences;

    OpenState m_OpenState = OpenState::Hidden;
    Ref<Canvas> m_canvas;
    Ref<CanvasGroup> m_canvasGroup;

private:
    void MakeSafeZone();
    void ActivateObjects(bool active);

    Tracked m_showing; // the host of the routines that end with a showing

    DESCRIBE(KanvuRoot, Component, m_identifier, m_onShow, m_onShowComplete, m_onHide, m_onHideComplete,
             m_objectsToActivate, m_namedReferences, Hide, Close, ShowComplete, HideComplete, SetInteractable,
             IsShowing, IsHidden)
};
