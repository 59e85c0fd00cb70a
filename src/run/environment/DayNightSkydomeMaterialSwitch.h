#pragma once
#include "common/time/TimeOfDay.h"
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "run/environment/ShownZone.h"

// Cross-fades the sky dome to the picture of the zone and the time of day. Lives in the optional scene of the dome.
class DayNightSkydomeMaterialSwitch : public MonoSingleton<DayNightSkydomeMaterialSwitch> {
public:
    Ref<Texture> SkyOf(int skyDomeType, TimeOfDay time) const; // may be none

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void Event_OnNewGameStarted();
    void Event_RequestNewTrackMidGame(ShownZone::Request request) { m_zone.HeadFor(request); }
    void Event_ResetTrackState();

    void SwitchTo(TimeOfDay time);
    Ref<Texture> FindTexture(TimeOfDay time) const;
    Routine Blend(float blendTime);

    std::vector<Ref<Texture>> m_texDay, m_texSunset, m_texNight, m_texSunrise; // by a zone's sky dome type
    Ref<MeshRenderer> m_meshRendererRef;
    Curve m_blendCurve;

    // A picture that has been drawn stays unpacked, so the dome draws copies, and destroys each when it has faded out.
    Ref<Texture> m_fadingCopy, m_shownCopy;
    ShownZone m_zone;
    bool m_instantBlendNext = true;

    DESCRIBE(DayNightSkydomeMaterialSwitch, MonoSingleton<DayNightSkydomeMaterialSwitch>, m_texDay, m_texSunset,
             m_texNight, m_texSunrise, m_meshRendererRef, m_blendCurve)
};
