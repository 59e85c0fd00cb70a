#pragma once

#include "menus/toasts/ToastOverlay.h"

// After each run, makes the ToastOverlay show completed missions, freed animals and collected cards. Owned by
// MainMenuAlerts.
class ToastController : public Tracked {
public:
    ToastController();

    // Shows the toasts for the last run. Their pictures of missions, animals and cards fly to these targets, which are
    // buttons of the main menu.
    void Initialise(Ref<Rectangle> missionTarget, Ref<Rectangle> animalTarget, Ref<Rectangle> cardTarget);
    void Shutdown();

    const auto& GetMissionsRequiringToast() const { return m_toasts.Missions; }
    const auto& GetAnimalsRequiringToast() const { return m_toasts.Animals; }
    const auto& GetCardsRequiringToast() const { return m_toasts.CardsCollected; }
    bool RequiresToast() const;
    static bool ToastActive();
    bool AllowToasts() const;

private:
    void GatherMissions();
    void GatherAnimals();
    void GatherCards();

    ToastOverlayParameters m_toasts;
    int m_prevNumRunsThisSession = 0;
};
