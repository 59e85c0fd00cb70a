#include "run/hud/rings/HudContent_RingBanking.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "meta/wallets/RingStorage.h"
#include "run/hud/rings/RingFlight.h"

REGISTER_TYPE(HudContent_RingBanking);

void HudContent_RingBanking::OnStart() { m_bankedCounter->Initialise(&RingStorage::RunBankedRings); }

void HudContent_RingBanking::StartBankingFlow() {
    Cancel();
    EventDispatch::GenerateEvent("OnBankingStarted");
    EventDispatch::GenerateEvent("OnRingBankRequest");
    EventDispatch::GenerateEvent("OnRingsBanking");
    if (RingStorage::SectionCollectedRings() == 0) {
        StartRoutine(EndBankingInSeconds(m_delayWithoutRings));
        return;
    }

    const int multiplier = RingStorage::LastUsedBankingMultiplier();
    m_bankedCounter->PauseCounter();
    m_amountText->SetText(LanguageUtils::FormatNumber(RingStorage::SectionCollectedRings()));
    m_multiplierText->SetText(fmt::format("×{}", multiplier));
    m_animation->Play(multiplier > 1 ? "bank" : "bankNoMultiplier");
}

void HudContent_RingBanking::Cancel() {
    StopRoutines();
    m_animation->StopAll();
    m_panel->SetActive(false);
    m_bankedCounter->UnpauseCounter(0);
}

void HudContent_RingBanking::Action_MultiplyRings() {
    m_amountText->SetText(LanguageUtils::FormatNumber(RingStorage::SectionBankedRings()));
}

Routine HudContent_RingBanking::DeliverRings() {
    co_await FlyRings(RingStorage::SectionBankedRings(), m_spawnSource, m_bankedIcon, m_bankedCounter);
    co_await EndBankingInSeconds(m_delayAfterParticlesSeconds);
}

Routine HudContent_RingBanking::EndBankingInSeconds(float seconds) {
    co_await Seconds(seconds);
    EventDispatch::GenerateEvent("OnBankingFinished");
}
