/*
 * Holds one shared set of tuning values for the interface, which other classes read through the
 * singleton. The values are described fields without setters; the exception is the landscape flag,
 * which is written from outside while the program runs. Sounds take another path: callers pass a
 * type, and PlayAudioClip searches the list of cues for its clip. MenuContentWidthClamp takes the
 * maximum width and the transition settings from here and reports the orientation back.
 */
#pragma once
#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include <array>
#include <vector>

namespace engine {
class Material;
class SoundClip;
class Sprite;
}

ENUMERATION(QVAudioTypes, None, Disabled, Neutral, Positive, Negative, Action, BuyItem, Fanfair, Tick, BuildSelect,
            BuyCharacter, MissionCardAppear, MissionCardSelect, MissionCardReset, MissionCardCollect)
ENUMERATION(QVEasingStyle, None, Bounce, Cubic, Elastic, Sinusoidal)

struct QVAudioCueKVP {
    Ref<SoundClip> m_audioClip;
    // A cue left at None is never played, because PlayAudioClip rejects that type.
    QVAudioTypes m_audioType = QVAudioTypes::None;

    DESCRIBE(QVAudioCueKVP, void, m_audioClip, m_audioType)
};

// The motions and sounds that all widgets share: how buttons react to a press, how elements pop and slide, and which
// clip belongs to each type of sound.
class QVUIEffectManager : public MonoSingleton<QVUIEffectManager> {
public:
    // The values are indices into m_slideCurves, so their order and number must match that array.
    // SlideCurve reads it with a checked index and throws for a value beyond the last entry.
    ENUMERATION(CurveType, Bounce, Linear, Logarithmic, Exponential)

    // Returns the time of the last key, or 0 if the curve has no keys.
    static float GetCurveEndTime(const Curve& curve) { return curve.EndTime(); }

    // If several clips have this type, the first one is played.
    void PlayAudioClip(QVAudioTypes type) const;

    // The curves are returned by reference and belong to the manager, so a caller must not keep a
    // reference longer than the manager lives.
    const Curve& OnPressCurve() const { return m_onPressBounceCurve; }
    const Curve& OnReleaseCurve() const { return m_onReleaseBounceCurve; }
    const Curve& OnDisabledPressCurve() const { return m_onDisabledPressShakeCurve; }
    const Curve& GetOnEnableBounceCurve() const { return m_onEnableBounceCurve; }
    const Curve& SlideCurve(CurveType type) const { return m_slideCurves.at(int(type)); }
    Vector2 DisableWobbleScaler() const { return m_disableWobbleScaler; }

    Ref<Material> GetDesaturatedMaterial() const { return m_desaturatedMaterial; }
    Colour GetDesaturatedColour() const { return m_desaturatedColour; }
    Ref<Sprite> GetDisabledButtonBackground() const { return m_disabledButtonSprite; }
    Colour GetDisabledTextColour() const { return m_disabledButtonTextColour; }
    Colour GetDisabledTextOutlineColour() const { return m_disabledButtonTextOutlineColour; }

    float MaximumWidthInLandscape() const { return m_maximumWidthInLandscape; }
    bool AnimateOrientationTransition() const { return m_animateOrientationTransition; }
    float OrientationTransitionDuration() const { return m_orientationTransitionDuration; }
    bool LandscapeOrientation() const { return m_landscapeOrientation; }
    // Only stores the flag and notifies nobody. MenuContentWidthClamp calls this at the end of
    // SetClampedOffsets.
    void SetLandscapeOrientation(bool landscape) { m_landscapeOrientation = landscape; }

    float SwipeTransitionDuration() const { return m_swipeTransitionDuration; }
    float SwipeSnapThreshold() const { return m_swipeSnapThreshold; }
    QVEasingStyle SwipeEasing() const { return m_swipeEasingStyle; }

private:
    Curve m_onPressBounceCurve, m_onReleaseBounceCurve, m_onDisabledPressShakeCurve, m_onEnableBounceCurve;
    Vector2 m_disableWobbleScaler{10, 0};
    // The two entries given here are Bounce and Linear. Logarithmic and Exponential start as
    // default curves, just like Bounce.
    std::array<Curve, 4> m_slideCurves{Curve(), Curve::Line(0, 0, 1, 1)}; // indexed by CurveType
    Ref<Material> m_desaturatedMaterial;
    Colour m_desaturatedColour = Colours::white;
    Ref<Sprite> m_disabledButtonSprite;
    // Colour channels run from 0 to 1, so byte values are divided by 255: 165 becomes about 0.647.
    Colour m_disabledButtonTextColour{165 / 255.0f, 206 / 255.0f, 1};
    Colour m_disabledButtonTextOutlineColour{16 / 255.0f, 66 / 255.0f, 164 / 255.0f};
    // MenuContentWidthClamp splits the width beyond this evenly between both sides: a menu 2000
    // wide gets (2000 - 1536) / 2 = 232 on each.
    float m_maximumWidthInLandscape = 1536;
    bool m_animateOrientationTransition = true;
    // Compared with the sum of frame times. With 0, the loop in MenuContentWidthClamp is skipped
    // and the new inset applies at once.
    float m_orientationTransitionDuration = 0.6666f;
    float m_swipeTransitionDuration = 0.25f, m_swipeSnapThreshold = 1 / 3.0f;
    QVEasingStyle m_swipeEasingStyle = QVEasingStyle::Sinusoidal;
    std::vector<QVAudioCueKVP> m_audioCueList;

    // State and not a setting, so unlike the fields above it is not described.
    bool m_landscapeOrientation = false;

    DESCRIBE(QVUIEffectManager, MonoSingleton<QVUIEffectManager>, m_onPressBounceCurve, m_onReleaseBounceCurve,
             m_onDisabledPressShakeCurve, m_onEnableBounceCurve, m_disableWobbleScaler, m_slideCurves,
             m_desaturatedMaterial, m_desaturatedColour, m_disabledButtonSprite, m_disabledButtonTextColour,
             m_disabledButtonTextOutlineColour, m_maximumWidthInLandscape, m_animateOrientationTransition,
             m_orientationTransitionDuration, m_swipeTransitionDuration, m_swipeSnapThreshold, m_swipeEasingStyle,
             m_audioCueList)
};
