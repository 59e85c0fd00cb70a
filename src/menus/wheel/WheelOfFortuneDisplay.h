#pragma once
#include "progress/store/StorePurchases.h"
#include "progress/wheel/WheelOfFortune.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "services/tuning/GameData.h"

namespace engine {
class ParticleEffect;
class SoundClip;
class Text;
}
class QVButton;
class QVSelectable;
class WheelPrizeView;

// Shows the wheel of fortune. Must be enabled anew each time its page opens, because only OnEnable() updates the prizes
// on the wheel.
class WheelOfFortuneDisplay : public Component {
public:
    static constexpr int NumberOfWheelSegments = WheelOfFortuneRewards::NumberOfWheelSegments;

    static int AngleToPrize(float angle);
    int SegmentUnderPointer() const { return AngleToPrize(m_currentAngle); }
    // True from the press of a button until the buttons are enabled again.
    bool IsSpinning() const { return m_AllButtonsBlocked; }

    void Trigger_PressFreeSpinButton();
    void Trigger_PressPaidSpinButton();
    void Trigger_PressWatchAdButton();
    void Trigger_StopJackpot();
    void Trigger_HomeButtonPressed();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    using Payment = WheelOfFortune::Payment;
    using Win = WheelOfFortune::Win;

    void RefreshGameData(const GameData& gameData);
    void ShowSpinPrice();
    void UpdateTimeRemaining();
    void UpdateButtonGraphics();
    bool CanStartSpin() const;
    void SetButtonsBlocked(bool blocked);

    Routine SpinTheWheel(Payment payment);
    Routine Turn(int segment);
    void SetAngle(float angle);
    void EndSpin(int segment) const;
    void ShowRewardDialog(const Win& win) const;
    Routine PickJackpotPrize(WheelPrize current);
    float JackpotStepTime(int step) const;

    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);

    Ref<Object> m_spinner;
    std::array<Ref<WheelPrizeView>, NumberOfWheelSegments> m_segments; // anticlockwise from the top
    Ref<QVButton> m_freeSpinButton, m_paidSpinButton, m_advertRightButton;
    std::vector<Ref<QVSelectable>> m_qvblockers; // disabled during a spin
    Ref<Text> m_paidSpinCostText, m_timeRemaining;
    // Only one of these notes is shown at a time.
    Ref<Object> m_freeSpinAvailable, m_freeSpinNextAvailable, m_waitingForInternet;
    Ref<Object> m_stopJackpotButton;
    Ref<ParticleEffect> m_spinParticle, m_winNormalParticle, m_winJackpotParticle;
    Ref<SoundClip> m_spinSound, m_normalPreRewardSound, m_jackpotPreRewardSound, m_normalRewardSound,
        m_jackpotRewardSound;
    Ref<SoundClip> m_cycleJackpotSound, m_replaceJackpotSound, m_forceStopPressSound;
    CallbackList<> m_onSegmentPassed;

    // Angles are in degrees, times in seconds.
    float m_spinStartDelay = 0.5f, m_spinSpeed = 600, m_slowDownAngle = 900, m_angleTolerance = 5;
    int m_numberOfSpins = 5;
    float m_rewardDialogDelay = 1.6f, m_spinEndDelay = 0.5f;
    int m_numberOfJackpotPrizeCycles = 32,    // how many prizes are shown briefly before the new jackpot
        m_numberOfSlowJackpotPrizeCycles = 8, // how many prizes are shown while the animation slows down
        m_jackpotCyclesLeftAfterTap = 2;      // how many prizes are still shown after the player has tapped "stop"
    float m_jackpotPrizeCycleTimeMin = 0.1f, m_jackpotPrizeCycleTimeMax = 0.8f;

    WheelOfFortune m_wheel;
    float m_currentAngle = 0;
    bool m_AllButtonsBlocked = false, m_paidSpinAvailable = false, m_haveVideo = false;
    bool m_forceStopJackpotCycle = false;

    DESCRIBE(WheelOfFortuneDisplay, Component, m_spinner, m_segments, m_freeSpinButton, m_paidSpinButton,
             m_advertRightButton, m_qvblockers, m_paidSpinCostText, m_timeRemaining, m_freeSpinAvailable,
             m_freeSpinNextAvailable, m_waitingForInternet, m_stopJackpotButton, m_spinParticle, m_winNormalParticle,
             m_winJackpotParticle, m_spinSound, m_normalPreRewardSound, m_jackpotPreRewardSound, m_normalRewardSound,
             m_jackpotRewardSound, m_cycleJackpotSound, m_replaceJackpotSound, m_forceStopPressSound, m_onSegmentPassed,
             m_spinStartDelay, m_spinSpeed, m_slowDownAngle, m_angleTolerance, m_numberOfSpins, m_rewardDialogDelay,
             m_spinEndDelay, m_numberOfJackpotPrizeCycles, m_numberOfSlowJackpotPrizeCycles,
             m_jackpotCyclesLeftAfterTap, m_jackpotPrizeCycleTimeMin, m_jackpotPrizeCycleTimeMax,
             Trigger_PressFreeSpinButton, Trigger_PressPaidSpinButton, Trigger_PressWatchAdButton, Trigger_StopJackpot,
             Trigger_HomeButtonPressed)
};
