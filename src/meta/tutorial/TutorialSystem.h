#pragma once
#include <memory>
#include <string_view>

class TrackEntity;
class TutorialObstacle;
// Teaches the first run.
// Stand-in: every player knows the game already.
class TutorialSystem {
public:
    enum class ControlType { TouchOrUnknown, Keyboard, Mouse };

    static void SetControlType(ControlType) {}
    static void EnableAllControls(bool) {}
    static void UpdateSystem(float /*trackPosition*/) {}
    static bool IsTutorialEnabled() { return false; }
    static bool IsTrackTutorialEnabled() { return false; }
    static float GetCurrentTimescaleForTutorial() { return 1; }

    // For the track: which templates of the tutorial's group the present section has, and what is laid of them.
    struct SectionTemplates {
        int start = -1, count = 0;
    };
    static SectionTemplates CurrentSectionTemplates() { return {}; }
    static void Reset(bool /*fullReset*/) {}
    static void NotifySectionFinish() {}
    static void NotifyTemplate(std::string_view /*name*/, float /*distance*/) {}
    static void NotifySnapfinGap(float /*distance*/) {}
    static TutorialObstacle* NotifyObstacle(const std::shared_ptr<TrackEntity>&, float /*distance*/,
                                            std::string_view /*templateName*/, TutorialObstacle* /*associated*/) {
        return nullptr;
    }
};
