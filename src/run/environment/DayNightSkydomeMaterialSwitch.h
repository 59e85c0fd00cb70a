#pragma once
#include "common/time/TimeOfDay.h"
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "run/environment/ShownZone.h"

// Cross-fades the sky to the texture for the current zone and time of day. Lives in the optional scene "s_skydome".
class DayNightSkydomeMaterialSwitch : public MonoSingleton<DayNightSkydomeMaterialSwitch> {
public:
    Ref<Texture> SkyOf(int skyDomeType, TimeOfDay time) const; // null if there is no such sky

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

    std::vector<Ref<Texture>> m_texDay, m_texSunset, m_texNight, m_texSunrise; // the index is a zone's skyDomeType
    Ref<MeshRenderer> m_meshRendererRef;
    Curve m_blendCurve;

    // Copies of sky textures, destroyed after use to free graphics memory. The originals are still needed.
    Ref<Texture> m_fadingCopy, m_shownCopy;
    ShownZone m_zone;
    bool m_instantBlendNext = true;

    DESCRIBE(DayNightSkydomeMaterialSwitch, MonoSingleton<DayNightSkydomeMaterialSwitch>, m_texDay, m_texSunset,
             m_texNight, m_texSunrise, m_meshRendererRef, m_blendCurve)
};
