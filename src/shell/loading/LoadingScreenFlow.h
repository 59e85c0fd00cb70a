#pragma once
#include "core/Engine.h"

class LoadingScreenType;

// A loading screen: shows the cards among its children one after the other, each fading in, staying and fading out. Its
// owner hooks its loading to the transitions, and holds the last card until it has finished. The boot has one, and all
// resets share another.
class LoadingScreenFlow : public Component {
public:
    using TransitionEvent = Callback<void(int index, int lastIndex)>;
    static constexpr float FixedDelayTime = 0;

    static bool IsLoadingScreenActive();
    static Ref<LoadingScreenFlow> Find(std::string_view name);

    // From the first card, whatever it was doing.
    void StartFlow(bool delayPresentation);
    bool OnLastIdent() const { return m_currentIndex == LastIndex(); }
    bool ShowsAgeTip() const { return m_showTip; }
    bool AssetsLoaded() const { return m_assetsLoaded; }
    void SetAssetsLoaded(bool loaded) { m_assetsLoaded = loaded; }

    void SetTransitionInStart(TransitionEvent event) { m_transitionInStart = event; }
    void SetTransitionInEnd(TransitionEvent event) { m_transitionInFinish = event; }
    void SetTransitionOutStart(TransitionEvent event) { m_transitionOutStart = event; }
    void SetTransitionOutEnd(TransitionEvent event) { m_transitionOutFinish = event; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    // A phase takes at least one frame.
    using TransitionState = void (LoadingScreenFlow::*)();
    void DelayStart();
    void Delay();
    void TransitionInStart();
    void TransitionIn();
    void DisplayStart();
    void Display();
    void TransitionOutStart();
    void TransitionOut();
    void Finish();

    int LastIndex() const { return int(m_identDisplays.size()) - 1; }
    LoadingScreenType& Card() const;
    bool CardMayLeave() const;
    void Fade(float direction);

    void Event_RequireComplianceManagerAccess() { m_legalsBlocking = true; }
    void Event_LegalAccessGranted();
    Routine StopLegalsBlocking();
    void Event_ShowAgeTip(bool shown) { m_showTip = shown; }

    std::vector<Ref<LoadingScreenType>> m_identDisplays;
    TransitionEvent m_transitionInStart, m_transitionInFinish, m_transitionOutStart, m_transitionOutFinish;

    TransitionState m_transitionState = nullptr;
    int m_currentIndex = 0;
    float m_transitionValue = 0, m_transitionRate = 0, m_displayTime = 0, m_delayTime = 0;
    // What holds a card
    bool m_assetsLoaded = false, m_showTip = false, m_legalsBlocking = false;

    DESCRIBE(LoadingScreenFlow, Component)
};
