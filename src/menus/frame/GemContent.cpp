/*
 * Keeps the displayed gem number in step with the wallet by counting up to a new total. A count
 * starts when gem particles reach the counter, or from OnUpdate if the total changed and none are
 * flying. m_oldGemsCount is the total last shown or being counted to.
 */
#include "menus/frame/GemContent.h"
#include "common/audio/Audio.h"
#include "common/localisation/LanguageUtils.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/wallets/GemStorage.h"

REGISTER_TYPE(GemContent);

namespace {
constexpr RewardParticleType gems = RewardParticleType::Gems;
}

void GemContent::OnStart() {
    RewardParticleSystem::Instance()->AddStartParticleCallback(gems, Bind<&GemContent::StartParticleCallback>(this));
    RewardParticleSystem::Instance()->AddTargetParticleCallback(gems, Bind<&GemContent::TargetParticleCallback>(this));
}

void GemContent::OnUpdate() {
    const Ref<TopRingBarOverlay> topBar = TopRingBarOverlay::Instance();
    if (!topBar || !topBar->IsCurrencyAnimationPaused()) UpdateBindingSources(/*allowAnimation=*/true);
}

void GemContent::UpdateBindingSources(bool allowAnimation) {
    const int total = GemStorage::TotalCount();
    if (!allowAnimation) {
        StopRoutines();
        m_oldGemsCount = total;
        NumGems = LanguageUtils::FormatNumber(total);
    } else if (total != m_oldGemsCount && !RewardParticleSystem::AnimatingParticle(gems)) {
        // At 0.05 seconds per gem, 20 new gems ask for 1 second, which RestartCountUp may shorten.
        RestartCountUp(m_maxTimeBetweenGemCountUp * (float(total) - m_oldGemsCount));
    }
}

void GemContent::StartParticleCallback(RewardParticleType, float) {
    if (GetObject().Active())
        RewardParticleSystem::Instance()->SetParticleDestinationFromUIPosition(gems, m_gemRect->Position());
}

void GemContent::TargetParticleCallback(RewardParticleType, float duration) {
    if (GetObject().Active()) RestartCountUp(duration);
}

void GemContent::RestartCountUp(float duration) {
    const int start = m_oldGemsCount, end = GemStorage::TotalCount();
    // A loss or an equal total is shown at once, which also means that CountUp never divides by
    // zero.
    if (start >= end) return UpdateBindingSources(/*allowAnimation=*/false);
    StopRoutines();
    // Store the target before counting, or OnUpdate would see a difference and restart the count
    // in each frame.
    m_oldGemsCount = end;
    StartRoutine(CountUp(start, end, std::min(duration, m_maxRingCountUpDuration)));
}

Routine GemContent::CountUp(int start, int end, float duration) {
    // Ticks once per gem unless that is too fast: 100 gems in 1 second would need a tick every
    // 0.01 seconds, so the minimum applies.
    const float tickInterval = std::max(m_minTimeBetweenAudioGemTicks, duration / (end - start));
    for (float elapsed = 0, nextTick = 0; elapsed < duration; elapsed += Clock::FrameTime()) {
        NumGems = LanguageUtils::FormatNumber(int(std::lerp(double(start), double(end), double(elapsed / duration))));
        if (elapsed >= nextTick) {
            Audio::PlayClip(m_audioGemsTick, /*loop=*/false);
            nextTick = elapsed + tickInterval;
        }
        co_await NextFrame();
    }
    // The loop ends without showing the exact total, and doesn't run at all for a duration of 0.
    NumGems = LanguageUtils::FormatNumber(end);
}
