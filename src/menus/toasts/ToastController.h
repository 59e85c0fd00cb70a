#pragma once

#include "menus/toasts/ToastOverlay.h"

// Finds out what the last run has brought, and has the toast overlay tell of it, once for each run. The main menu owns
// it.
class ToastController : public Tracked {
public:
    ToastController();

    // At an arrival. The icons of each kind of toast fly to one of these buttons.
    void Initialise(Ref<Rectangle> missionTarget, Ref<Rectangle> animalTarget, Ref<Rectangle> cardTarget);
    void Shutdown();

    const auto& GetMissionsRequiringToast() const { return m_toasts.Missions; }
    const auto& GetAnimalsRequiringToast() const { return m_toasts.Animals; }
    const auto& GetCardsRequiringToast() const { return m_toasts.CardsCollected; }
    bool RequiresToast() const;
    static bool ToastActive(); // until the last toast has ended
    bool AllowToasts() const;

private:
    void GatherMissions();
    void GatherAnimals();
    void GatherCards();

    ToastOverlayParameters m_toasts;
    int m_prevNumRunsThisSession = 0;
};
