#include "menus/rewards/Dialog_LevelUp.h"
#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/motion/QVPop.h"
#include "common/ui/widgets/ConvertDigitsToImages.h"
#include "core/maths/EaseUtilities.h"
#include "core/routines/QVCoroutine.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/frame/CurrencyPause.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"
#include "services/analytics/QelboSDKEvent.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(Dialog_LevelUp);

namespace {

void PlayAll(std::span<const Ref<SoundClip>> clips) {
    for (const Ref<SoundClip> clip : clips) Audio::PlayClip(clip, /*loop=*/false);
}
}

void Dialog_LevelUp::OnCreate() {
    DialogRoot::OnCreate();
    m_originalLevelScale = m_currentLevel->GetObject().LocalScale();
    if (XpSystem::NotNull()) XpSystem::Instance()->OnLevelUp().Add(Bind<&Dialog_LevelUp::OnLevelUp>(this));
}

void Dialog_LevelUp::OnLevelUp(const std::vector<LevelUpData>& levelUps) {
    m_queuedLevelUps.insert(m_queuedLevelUps.end(), levelUps.begin(), levelUps.end());
    QVCoroutine::Start(ShowRewardDialogWhenAllowed(int(levelUps.size())));
}

Routine Dialog_LevelUp::ShowRewardDialogWhenAllowed(int count) {
    const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance();
    const Ref<ScreenBlockController> block = ScreenBlockController::Instance();
    if (block && topBar && topBar->IsShowing()) block->BlockForFiveSeconds();
    if (topBar) topBar->SetIsLevelingUp(true);
    const CurrencyPause pause;

    co_await NextFrame();
    co_await Until(&CanShowDialog);
    for (int i = 0; i < count; ++i) DialogStack::ShowDialog(DialogID);
    if (block) block->SetBlockingEnabled(false);
}

// True if the player is in the menus, nothing else is going on, and the XP bar's animation has reached the new level.
bool Dialog_LevelUp::CanShowDialog() {
    const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance();
    return AppModes::InMenu() && !AppModes::PreparingGame() && !DialogStack::IsDialogShown() &&
           !StorePurchases::IsPurchaseInProgress() && !(topBar && topBar->IsLevelingUp());
}

void Dialog_LevelUp::BeforeShow(const std::any&) {
    if (m_queuedLevelUps.empty()) return Close();
    const auto lowest = std::ranges::min_element(m_queuedLevelUps, {}, &LevelUpData::level);
    m_shown = *lowest;
    m_queuedLevelUps.erase(lowest);
    m_leaving = false;
    SetBack(true);
    m_preBuilderFTUEUnlock = IsZoneUnlock() && !FTUEManager::IsPhaseComplete(FTUEPhase::PressBackInBuilder);

    m_zoneRewardGroup->SetActive(IsZoneUnlock());
    m_defaultRewardGroup->SetActive(!IsZoneUnlock());
    if (IsZoneUnlock()) ShowZone();
    else ShowPrize();
    const bool leadsToZone = IsZoneUnlock() && !m_preBuilderFTUEUnlock;
    m_buttonText->SetText(StringTable::GetString(leadsToZone ? "BUTTON_GO_TO_REVEAL"_text : "BUTTON_COOL"_text));
}

void Dialog_LevelUp::AfterShow(const std::any&) {
    QelboSDKEvent::LevelReached();
    StartWhileShown(AnimateLevel());
}

void Dialog_LevelUp::ShowZone() {
    m_rewardType->SetText(TrackDatabaseAccessor::GetZoneName(m_shown.zone));
    m_zoneIcon->SetSprite(TrackDatabaseAccessor::Instance()->Database().GetZoneInfo(m_shown.zone)->backgroundIcon);
    const ProgressionData* entry = ProgressionManager::GetProgressionDataByZoneIncludingUnavailable(m_shown.zone);
    m_animalIcon->SetSprite(
        entry->HasAnimalFriend()
            ? AnimalFriendManager::Instance()->GetAnimalFriendData(entry->UnlockedAnimalFriend())->Icon()
            : nullptr);
}

void Dialog_LevelUp::ShowPrize() {
    m_rewardText->SetText(LanguageUtils::FormatNumber(m_shown.rewardAmount));
    m_rewardIcon->SetSprite(StoreEntryAppearanceManager::Instance()->GetVirtualCurrencySprite(
        m_shown.isKorvex ? PaymentMethod::StarRings : PaymentMethod::Rings));
}

// Uses real time, because game time stands still while a dialog is shown.
Routine Dialog_LevelUp::AnimateLevel() {
    m_currentLevel->levelInt = m_shown.level - 1;
    for (float time = 0; time < m_animationDelay; time += IndependantTimeDelta::Delta()) {
        PoseDigits(m_shakeIntensityCurve.Evaluate(time / m_animationDelay), 1);
        co_await NextFrame();
    }

    m_onAnimationStarted();
    PlayAll(m_startAudioClips);
    for (float time = 0; time < m_animationSpeed; time += IndependantTimeDelta::Delta()) {
        PoseDigits(m_shakeIntensityCurve.Evaluate(1), 1 - EaseUtilities::InBack(time / m_animationSpeed));
        co_await NextFrame();
    }

    m_currentLevel->levelInt = m_shown.level;
    m_onLevelSwapped();
    PlayAll(m_swapAudioClips);
    for (float time = 0; time < m_animationSpeed; time += IndependantTimeDelta::Delta()) {
        PoseDigits(0, EaseUtilities::OutBack(time / m_animationSpeed));
        co_await NextFrame();
    }
    PoseDigits(0, 1);
}

// Shakes the digits around the centre of their parent, and scales them. A shake of 0 puts them back in the centre.
void Dialog_LevelUp::PoseDigits(float shake, float scale) const {
    const float angle = CosmeticChance().NextFloat(0, 2 * std::numbers::pi_v<float>);
    const float distance = shake * std::sqrt(CosmeticChance().NextFloat(0, 1));
    Rectangle::Of(m_currentLevel->GetObject())
        .SetAnchoredPosition(Vector2(std::cos(angle), std::sin(angle)) * distance);
    m_currentLevel->GetObject().SetLocalScale(m_originalLevelScale * scale);
}

void Dialog_LevelUp::Action_ContinuePressed() {
    if (std::exchange(m_leaving, true)) return;
    if (!IsZoneUnlock() || m_preBuilderFTUEUnlock) return m_QvPopper->UnPop();
    SetBack(false); // keeps this dialog open until MoveToReveal closes it
    ZoneTransitionOverlay::TransitionIn(Bind<&Dialog_LevelUp::MoveToReveal>(this));
}

void Dialog_LevelUp::MoveToReveal() {
    MenuStack::Instance().CloseMenuSystem();
    MenuStack::MoveToPage(MenuEnums::menu_reveal_zone, /*replaceCurrent=*/true);
    m_QvPopper->UnPop();
}

void Dialog_LevelUp::AfterHide() {
    if (std::exchange(m_preBuilderFTUEUnlock, false)) EventDispatch::GenerateEvent("OnZoneRevealed", m_shown.zone);
    if (const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance())
        topBar->UpdateBindingSources(/*allowAnimation=*/true);
}
