#pragma once
#include "core/Engine.h"

class LoadingScreenType;

// A loading screen, which shows its pictures one after the other while other code loads the game. The last picture
// stays until loading has finished.
class LoadingScreenFlow : public Component {
public:
    using TransitionEvent = Callback<void(int index, int lastIndex)>;
    static constexpr float FixedDelayTime = 0;

    static bool IsLoadingScreenActive();
    static Ref<LoadingScreenFlow> Find(std::string_view name);

    // Shows the pictures of the loading screen one after the other. If the loading screen is already running, starts
    // again from the first picture. If `isTrackGenerated` is given, every picture stays until it returns true.
    void StartFlow(bool delayPresentation, Callback<bool()> isTrackGenerated = {});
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
    // Function for the current phase of the loading screen, such as TransitionIn. Called in every frame. Each phase
    // takes at least one frame.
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
    Callback<bool()> m_isTrackGenerated;
    int m_currentIndex = 0;
    float m_transitionValue = 0, m_transitionRate = 0, m_displayTime = 0, m_delayTime = 0;
    // The last picture stays until m_assetsLoaded is true. Every picture stays while m_showTip or m_legalsBlocking is
    // true.
    bool m_assetsLoaded = false, m_showTip = false, m_legalsBlocking = false;

    DESCRIBE(LoadingScreenFlow, Component)
};
