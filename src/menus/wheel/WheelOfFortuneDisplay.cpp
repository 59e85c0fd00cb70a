#include "menus/wheel/WheelOfFortuneDisplay.h"
#include "common/AppModes.h"
#include "common/Quitting.h"
#include "common/audio/Audio.h"
#include "common/bundles/Internet.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/time/TimeValidation.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Text.h"
#include "menus/characters/dialogs/Dialog_CharacterUnlock.h"
#include "menus/frame/CurrencyPause.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/rewards/DialogContent_PlayerReward.h"
#include "menus/wheel/Dialog_WOFReward.h"
#include "menus/wheel/QZMenuWheelOfFortune.h"
#include "menus/wheel/WheelPrizeView.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "services/analytics/QelboSDKEvent.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(WheelOfFortuneDisplay);

namespace {
constexpr int jackpotSegment = WheelOfFortuneRewards::JackpotSegment;
constexpr float fullTurn = 360, anglePerSegment = fullTurn / WheelOfFortuneDisplay::NumberOfWheelSegments;

WheelOfFortuneSettings& Spins() { return *WheelOfFortuneSettings::Instance(); }
WheelOfFortuneRewards& Prizes() { return *WheelOfFortuneRewards::Instance(); }
void Play(Ref<SoundClip> sound) { Audio::PlayClip(sound, /*loop=*/false); }

// Scope guard that keeps the prize secret while the wheel turns. The player already has the prize, so its dialogs and
// the numbers in the top bar must wait.
class [[nodiscard]] Suspense {
public:
    Suspense() { DelayDialogs(true); }
    ~Suspense() {
        if (!Quitting::IsQuitting()) DelayDialogs(false);
    }

private:
    static void DelayDialogs(bool delayed) {
        Dialog_CharacterUnlock::DelayShow(delayed);
        DialogContent_PlayerReward::DelayShow(delayed);
    }

    CurrencyPause m_pause;
};

// Returns the angle between the middle of the segment and the point where the wheel stops. That point is mostly near an
// edge of the segment.
float LandingOffset() {
    const DateTime now = TimeValidation::GetCurrentTimeLocal();
    const float part = float(now.Millisecond()) / 1000;
    return (now.Second() >= 30 ? 1.f : -1.f) * (1 - part * part) * std::floor(anglePerSegment / 2);
}
}

void WheelOfFortuneDisplay::OnEnable() {
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this,
                                    &WheelOfFortuneDisplay::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &WheelOfFortuneDisplay::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &WheelOfFortuneDisplay::ShowSpinPrice);
    RefreshGameData(ProcessManager::GetSystem<VriskServer>()->GetGameData());

    m_wheel.Open();
    for (int segment = 0; segment < NumberOfWheelSegments; ++segment)
        m_segments[segment]->Show(Prizes().GetSegments()[segment]);
    SetAngle(0);
    m_stopJackpotButton->SetActive(false);
    m_haveVideo = false;
    OnUpdate();
}

void WheelOfFortuneDisplay::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    m_wheel.Leave();
}

void WheelOfFortuneDisplay::Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type) {
    if (type == GameData::GameDataTypes::Server) RefreshGameData(gameData);
}

void WheelOfFortuneDisplay::RefreshGameData(const GameData& gameData) {
    const int price = gameData.WheelOfFortune().spinCostKorvex;
    m_paidSpinAvailable = price > 0;
    if (!m_paidSpinAvailable) return;
    StoreContent::GetStoreEntry(WheelOfFortune::SpinStoreID)->SetPrice(price);
    EventDispatch::GenerateEvent("OnStoreEntryDefaultsUpdated");
    ShowSpinPrice();
}

void WheelOfFortuneDisplay::ShowSpinPrice() {
    const StoreEntry& spin = *StoreContent::GetStoreEntry(WheelOfFortune::SpinStoreID);
    m_paidSpinCostText->SetText(std::to_string(StoreUtils::GetItemCost(spin)));
}

void WheelOfFortuneDisplay::OnUpdate() {
    UpdateTimeRemaining();
    for (const auto& button : {m_freeSpinButton, m_paidSpinButton, m_advertRightButton})
        button->SetInteractable(CanStartSpin());
    if (!m_AllButtonsBlocked) UpdateButtonGraphics();
}

void WheelOfFortuneDisplay::UpdateTimeRemaining() {
    const int seconds = int(Spins().RefreshAndGetSecondsUntilFreeSpin());
    if (Spins().CountdownActive())
        m_timeRemaining->SetText(fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

void WheelOfFortuneDisplay::UpdateButtonGraphics() {
    const bool isFree = WheelOfFortune::SpinInHand().has_value(),
               offersVideo = !isFree && Spins().CanWatchAdForFreeSpin();
    const bool isOffline = !Internet::ConnectionAvailable();
    m_freeSpinButton->GetObject().SetActive(isFree);
    m_paidSpinButton->GetObject().SetActive(!isFree && m_paidSpinAvailable);
    m_advertRightButton->GetObject().SetActive(offersVideo);
    m_freeSpinAvailable->SetActive(isFree);
    m_freeSpinNextAvailable->SetActive(!isFree && !isOffline && Spins().CountdownActive());
    m_waitingForInternet->SetActive(!isFree && isOffline);

    if (offersVideo && !m_haveVideo) QelboSDKEvent::AdOffered(StoreReason::VideoAdForSpinReward);
    m_haveVideo = offersVideo;
}

bool WheelOfFortuneDisplay::CanStartSpin() const { return !m_AllButtonsBlocked && !StoreUtils::IsStoreBusy(); }

void WheelOfFortuneDisplay::SetButtonsBlocked(bool blocked) {
    m_AllButtonsBlocked = blocked;
    for (const Ref<QVSelectable> selectable : m_qvblockers)
        if (selectable) selectable->SetInteractable(!blocked);
    if (const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance()) {
        topBar->SetStoreButtonsEnabled(!blocked);
        topBar->SetXPTooltipEnabled(!blocked);
    }
}

void WheelOfFortuneDisplay::Trigger_PressFreeSpinButton() {
    const std::optional<Payment> payment = WheelOfFortune::SpinInHand();
    if (payment && CanStartSpin()) StartRoutine(SpinTheWheel(*payment));
}

void WheelOfFortuneDisplay::Trigger_PressPaidSpinButton() {
    if (!CanStartSpin()) return;
    StorePurchases::RequestPurchase(WheelOfFortune::SpinStoreID,
                                    StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                    StoreReason::SpinPurchase);
}

void WheelOfFortuneDisplay::Trigger_PressWatchAdButton() {
    if (!CanStartSpin()) return;
    QelboSDKEvent::AdTapped(StoreReason::VideoAdForSpinReward);
    StorePurchases::RequestPurchase(WheelOfFortuneSettings::VideoStoreID,
                                    StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                    StoreReason::VideoForSpinPurchase);
}

void WheelOfFortuneDisplay::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result) {
    if (!entry || entry->m_identifier != WheelOfFortune::SpinStoreID || result != StorePurchases::Result::Success)
        return;
    if (const auto edition = GetObject().FindAbove<QZMenuWheelOfFortune>()) edition->SetCurCount();
    StartRoutine(SpinTheWheel(Payment::StarRings));
}

void WheelOfFortuneDisplay::Trigger_HomeButtonPressed() {
    if (AppModes::GetMode() == AppMode::PauseMenu) AppModes::RequestReset(AppMode::Menu);
    else MenuStack::MoveToPage(MenuEnums::none);
}

Routine WheelOfFortuneDisplay::SpinTheWheel(Payment payment) {
    EventDispatch::GenerateEvent("WheelOfFortuneStarted");
    SetButtonsBlocked(true);
    const Finally unblock([this] { SetButtonsBlocked(false); });

    std::optional<Suspense> suspense(std::in_place);
    // Spin() gives the player the prize and saves it. The wheel turns only afterwards, so nothing is lost if the
    // animation is interrupted.
    const Win win = m_wheel.Spin(payment);
    co_await Turn(win.segment);
    EndSpin(win.segment);
    co_await RealSeconds(m_rewardDialogDelay);
    suspense.reset();
    ShowRewardDialog(win);
    m_segments[win.segment]->Show(win.next);
    co_await Until([] { return !DialogStack::IsDialogShown(); });
    if (win.segment == jackpotSegment) co_await PickJackpotPrize(win.next);
    co_await RealSeconds(m_spinEndDelay);
    EventDispatch::GenerateEvent("WheelOfFortuneFinished");
}

// Turns the wheel at full speed, then ever more slowly until it stops at this segment.
Routine WheelOfFortuneDisplay::Turn(int segment) {
    const float stop = float(m_numberOfSpins) * fullTurn + anglePerSegment * float(segment) + LandingOffset();
    SetAngle(std::fmod(m_currentAngle, fullTurn));
    m_spinParticle->Play();
    co_await RealSeconds(m_spinStartDelay);
    while (m_currentAngle < stop) {
        // m_angleTolerance keeps the speed above 0, because the wheel would otherwise never reach the stop.
        const float speed = m_spinSpeed * std::min(1.f, (stop + m_angleTolerance - m_currentAngle) / m_slowDownAngle);
        const int before = SegmentUnderPointer();
        SetAngle(std::min(m_currentAngle + speed * IndependantTimeDelta::Delta(), stop));
        if (SegmentUnderPointer() != before) {
            Play(m_spinSound);
            m_onSegmentPassed();
        }
        co_await NextFrame();
    }
}

int WheelOfFortuneDisplay::AngleToPrize(float angle) {
    return int((angle + anglePerSegment / 2) / anglePerSegment) % NumberOfWheelSegments;
}

void WheelOfFortuneDisplay::SetAngle(float angle) {
    m_currentAngle = angle;
    m_spinner->SetLocalRotation(FromEuler(0, 0, -angle));
    for (int segment = 0; segment < NumberOfWheelSegments; ++segment) {
        m_segments[segment]->SetHighlight(segment == SegmentUnderPointer());
        m_segments[segment]->KeepUpright();
    }
}

void WheelOfFortuneDisplay::EndSpin(int segment) const {
    m_spinParticle->Stop();
    ParticleEffect& sparks = segment == jackpotSegment ? *m_winJackpotParticle : *m_winNormalParticle;
    sparks.GetObject().SetPosition(m_segments[segment]->Picture().Position());
    sparks.Play();
    Play(segment == jackpotSegment ? m_jackpotPreRewardSound : m_normalPreRewardSound);
}

// Shows no dialog for cards, because the store already announces them.
void WheelOfFortuneDisplay::ShowRewardDialog(const Win& win) const {
    Play(win.segment == jackpotSegment ? m_jackpotRewardSound : m_normalRewardSound);
    if (win.prize.entry->m_type == StoreEntryType::CharacterCards) return;
    if (win.segment == jackpotSegment) Dialog_WOFJackpot::Display(win.prize);
    else Dialog_WOFReward::Display(win.prize);
}

// Shows the next jackpot after one was won. Cycles through the possible prizes, ever more slowly, and ends with the new
// one. A tap shortens the animation. `current` is the prize that the segment shows now.
Routine WheelOfFortuneDisplay::PickJackpotPrize(WheelPrize current) {
    const std::vector<WheelPrize> choices = Prizes().GetAllOtherJackpotPrizes(*current.entry);
    m_forceStopJackpotCycle = false;
    m_stopJackpotButton->SetActive(true);
    for (int step = 0, shown = 0; step < m_numberOfJackpotPrizeCycles && choices.size() > 1; ++step) {
        if (m_forceStopJackpotCycle) step = std::max(step, m_numberOfJackpotPrizeCycles - m_jackpotCyclesLeftAfterTap);
        m_segments[jackpotSegment]->Show(choices[++shown % choices.size()]);
        Play(m_cycleJackpotSound);
        co_await RealSeconds(JackpotStepTime(step));
    }
    m_stopJackpotButton->SetActive(false);
    m_segments[jackpotSegment]->Show(Prizes().GetSegments()[jackpotSegment]);
    Play(m_replaceJackpotSound);
}

float WheelOfFortuneDisplay::JackpotStepTime(int step) const {
    const int slowSteps = std::max(step + m_numberOfSlowJackpotPrizeCycles - m_numberOfJackpotPrizeCycles, 0);
    return std::lerp(m_jackpotPrizeCycleTimeMin, m_jackpotPrizeCycleTimeMax,
                     float(slowSteps) / float(m_numberOfSlowJackpotPrizeCycles));
}

void WheelOfFortuneDisplay::Trigger_StopJackpot() {
    if (m_stopJackpotButton->Active() && !std::exchange(m_forceStopJackpotCycle, true)) Play(m_forceStopPressSound);
}
