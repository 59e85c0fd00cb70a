#pragma once
#include "core/Engine.h"
#include <any>

namespace engine {
class Canvas;
class CanvasGroup;
}

// An object of a screen, with a name by which code can find it.
struct NamedReference {
    std::string m_referenceName;
    Ref<Object> m_referenceValue;

    DESCRIBE(NamedReference, void, m_referenceName, m_referenceValue)
};

// Base class of every screen. Show enables the object's Canvas, and Hide disables it. In the content files, the object
// must have a disabled Canvas and a CanvasGroup.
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

    // The subclass defines the type of `parameters`.
    void Show(const std::any& parameters = {});
    void Hide();
    // Subclasses override Close to ask the screen's manager, for example the DialogStack, to hide the screen.
    virtual void Close() { Hide(); }
    // Show calls ShowComplete at its end, and Hide calls HideComplete. Overrides must call the base version.
    virtual void ShowComplete();
    virtual void HideComplete();
    // Returns true if the screen has consumed the press.
    virtual bool OnBackButton() { return false; }

protected:
    // Overrides of OnCreate and OnStart must call the base version.
    void OnCreate() override;
    void OnStart() override;

    // Called before the screen appears. The objects in m_objectsToActivate are still inactive, so that a subclass can
    // prepare them.
    virtual void BeforeShow(const std::any& /*parameters*/) {}
    // Not called if the screen is hidden again before Show has finished.
    virtual void AfterShow(const std::any& /*parameters*/) {}
    // The only hook that Show calls if the screen is already showing.
    virtual void ShownAgain(const std::any& /*parameters*/) {}
    virtual void BeforeHide() {}
    virtual void AfterHide() {}
    // Starts a routine that ends when the screen hides, if not before.
    Ref<Running> StartWhileShown(Routine routine);

    virtual void AddBackButtonListener() = 0;
    virtual void RemoveBackButtonListener() = 0;
    void ListenToBackButton(int priority);
    void StopListeningToBackButton(int priority);

    std::string m_identifier;
    CallbackList<> m_onShow, m_onShowComplete, m_onHide, m_onHideComplete;
    // Objects that are active only while the screen is shown. If the content files leave this list empty, OnCreate adds
    // the child "SafeZone/Content", unless that child is already active.
    std::vector<Ref<Object>> m_objectsToActivate;
    std::vector<NamedReference> m_namedReferences;

    OpenState m_OpenState = OpenState::Hidden;
    Ref<Canvas> m_canvas;
    Ref<CanvasGroup> m_canvasGroup;

private:
    void MakeSafeZone();
    void ActivateObjects(bool active);

    Tracked m_showing; // owner of the routines that end when the screen hides

    DESCRIBE(KanvuRoot, Component, m_identifier, m_onShow, m_onShowComplete, m_onHide, m_onHideComplete,
             m_objectsToActivate, m_namedReferences, Hide, Close, ShowComplete, HideComplete, SetInteractable,
             IsShowing, IsHidden)
};
