/*
 * Turns the news from ToastController into a queue and plays it one toast at a time. AfterShow
 * fills the queue, ShowNext waits until no dialog is open, PerformToast hands the first toast to
 * its view, and the view calls HandleToastEnded to go on or close. Hiding the overlay drops the
 * toasts that are left.
 */
#include "menus/toasts/ToastOverlay.h"
#include "common/events/EventDispatch.h"
#include "menus/toasts/ToastCardsUI.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/missions/Mission.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(ToastOverlay);

void ToastOverlay::OnCreate() {
    OverlayRoot::OnCreate();
    for (const Ref<ToastUI> view : m_uiToasts) {
        view->GetObject().SetActive(false);
        view->Initialise();
    }
}

void ToastOverlay::AfterShow(const std::any& parameters) {
    // This form of std::any_cast gives null for parameters of another type. Then nothing is queued
    // here.
    if (const auto* news = std::any_cast<ToastOverlayParameters>(&parameters)) QueueToasts(*news);
    if (m_pendingToasts.empty()) Close();
    else StartWhileShown(ShowNext(FramesBeforeFirstToast));
}

void ToastOverlay::AfterHide() {
    for (const Ref<ToastUI> view : m_uiToasts) view->GetObject().SetActive(false);
    m_pendingToasts.clear();
    EventDispatch::GenerateEvent("ToastsFinished");
}

void ToastOverlay::QueueToasts(const ToastOverlayParameters& news) {
    using enum ToastType;
    if (!news.CardsCollected.empty()) {
        View(Card).As<ToastCardsUI>()->SetCardsToToast(news.CardsCollected);
        m_pendingToasts.push_back({Card, View(Card), news.CardParticleTargetRect});
    }
    for (const auto& mission : news.Missions) {
        // Marked when queued, not when shown, so a mission counts as notified even if AfterHide
        // drops its toast.
        mission->MarkAsNotified();
        m_pendingToasts.push_back({Mission,
                                   View(Mission),
                                   news.MissionParticleTargetRect,
                                   mission->GetIcon(),
                                   {},
                                   mission->GetTitle(/*localised=*/false)});
    }
    if (news.Animals.empty()) return;
    // All animals share one toast with an icon for each, whereas each mission has a toast of its
    // own.
    Toast& toast = m_pendingToasts.emplace_back(Toast{Animal, View(Animal), news.AnimalParticleTargetRect});
    for (const AnimalFriendType type : news.Animals)
        toast.Sprites.push_back(AnimalFriendManager::Instance()->GetAnimalFriendData(type)->Icon());
}

Routine ToastOverlay::ShowNext(int framesToWait) {
    for (int frame = 0; frame < framesToWait; ++frame) co_await NextFrame();
    while (DialogStack::IsDialogShown()) {
        co_await Until([] { return !DialogStack::IsDialogShown(); });
        co_await NextFrame(); // because the next of several dialogs may only open now
    }
    PerformToast();
}

void ToastOverlay::PerformToast() {
    if (m_pendingToasts.empty()) return;
    const Toast toast = std::move(m_pendingToasts.front());
    // Removed before it is played, because HandleToastEnded takes an empty queue as the sign to
    // close.
    m_pendingToasts.pop_front();
    toast.view->PerformToast(toast, m_toastRotation, Bind<&ToastOverlay::HandleToastEnded>(this));
}

void ToastOverlay::HandleToastEnded() {
    if (m_pendingToasts.empty()) Close();
    else StartWhileShown(ShowNext(0));
}
