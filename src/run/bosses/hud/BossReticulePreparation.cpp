/*
 * Forces the default clip to time 0 at full weight, samples that pose at once, and then restores
 * whether the clip was enabled.
 */
#include "run/bosses/hud/BossReticulePreparation.h"

REGISTER_TYPE(BossReticulePreparation);

void BossReticulePreparation::OnEnable() {
    ClipPlayer& player = GetObject().Get<ClipPlayer>();
    ClipState& clip = *player.State(player.DefaultName());
    const bool wasPlaying = clip.Enabled();
    clip.SetEnabled(true);
    clip.SetTime(0);
    clip.SetWeight(1);
    player.Sample();
    clip.SetEnabled(wasPlaying);
}
