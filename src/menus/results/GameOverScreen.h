#pragma once
#include "core/systems/HasInstance.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Image;
class ParticleEffect;
class SoundClip;
class Text;
}
class ActiveProperties;
class RefreshVriskPropertyBindings;
class RingsDoublerButtonContent;

// The results page after a run. While it is open, the game generates a new track for the next run.
class GameOverScreen : public MenuRoot, public HasInstance<GameOverScreen> {
public:
    static constexpr float DefaultSpeedfactor = 3; // multiplies the speed at which the shown numbers count up

    static bool EndGameActiveAndFinished() { return s_instance && s_instance->IsShowing() && s_instance->m_finished; }

    bool OnBackButton() override;

    void AdvanceMenu();
    void Trigger_RunComplete() { AdvanceMenu(); }
    void Trigger_MoveToBoosters();
    void Trigger_RequestStartGame();
    void Trigger_PressWatchAdButton();
    void FadeIn() { StartFade(m_startAlpha, m_endAplha); }
    void FadeOut();

protected:
    void OnStart() override;
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;

private:
    void ResetScoreDisplay();
    void BeginResults();
    Routine CountUp();
    void ShowScore(std::int64_t score);
    void ShowRings(int rings);
    void ReserveRoomForDoubledRings();
    Routine CountUpDoubledRings();
    void StartFade(float from, float to);
    Routine Fade(float from, float to);

    void Event_OnNewGameStarted() { m_requiresGameOverProcess = true; }
    void Event_OnTrackGenerationComplete();
    void Event_UpdateAdDoubleRings();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<RefreshVriskPropertyBindings> m_propertyBindingRefresh;
    Ref<SoundClip> m_audioPanelShown, m_audioCountingScore, m_audioHighScoreAchieved, m_audioBoosterScoreBonus,
        m_audioDoubleRingsTick;
    Ref<Text> m_ringTextKanvu; // needs a LayoutElement on the same object
    Ref<RingsDoublerButtonContent> m_ringsDoublerButtonContent;
    Ref<ParticleEffect> m_particleDoubleRings;
    float m_doubleRingsDelay = 0.5f, m_maxRingCountUpDuration = 15, m_maxTimeBetweenRingCountUp = 0.1f,
          m_minTimeBetweenAudioRingTicks = 0.25f;
    // Optional. Fades in when the score has finished counting up, and fades out when the next track is ready.
    Ref<Image> m_TargetImage;
    float m_startAlpha = 0, m_endAplha = 255, m_duration = 1;

    // Bindings in the content files can read these.
    std::string m_scoreText = "0", m_boosterBounsText = "0", m_bestText, m_multiplierString = "x2",
                m_boostSlotsUsed = "0/3";
    int m_multiplier = 1;
    bool m_newBestNotifShow = false, m_scoreBonusBoosterShow = false, m_showBankingTip = false,
         m_showRingsDoubler = false, m_ringsDoubled = false;
    bool m_showNext = true, m_showMenuFlow = true, m_showEventTicket = false;
    bool m_showMenuButtonsSpacer = true;                    // true after a run, until the next track is ready
    bool m_displayVisible = false, m_totalsVisible = false; // switched each time the page opens

    bool m_requiresGameOverProcess = true, m_finished = false;
    int m_runRings = 0, m_lastRunRemindGPlus = 0;
    Ref<Running> m_fade;

    DESCRIBE(GameOverScreen, MenuRoot, m_propertyBindingRefresh, m_audioPanelShown, m_audioCountingScore,
             m_audioHighScoreAchieved, m_audioBoosterScoreBonus, m_audioDoubleRingsTick, m_ringTextKanvu,
             m_ringsDoublerButtonContent, m_particleDoubleRings, m_doubleRingsDelay, m_maxRingCountUpDuration,
             m_maxTimeBetweenRingCountUp, m_minTimeBetweenAudioRingTicks, m_TargetImage, m_startAlpha, m_endAplha,
             m_duration, m_scoreText, m_boosterBounsText, m_bestText, m_multiplierString, m_boostSlotsUsed,
             m_multiplier, m_newBestNotifShow, m_scoreBonusBoosterShow, m_showBankingTip, m_showRingsDoubler,
             m_ringsDoubled, m_showMenuButtonsSpacer, m_showNext, m_showMenuFlow, m_showEventTicket, m_displayVisible,
             m_totalsVisible, AdvanceMenu, Trigger_RunComplete, Trigger_MoveToBoosters, Trigger_RequestStartGame,
             Trigger_PressWatchAdButton, FadeIn, FadeOut)
};
