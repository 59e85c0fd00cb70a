#pragma once

#include <list>

#include "menus/toasts/ToastUI.h"
#include "progress/characters/cards/CharacterCardUILibrary.h"

enum class RewardParticleType : int;

// The toast of character cards: the largest stacks, each as a small card, which then fly as reward icons.
class ToastCardsUI : public ToastUI {
public:
    using CardCollection = CharacterCardUILibrary::CardCollection;
    static constexpr std::size_t MaximumCards = 7;

    void SetCardsToToast(std::vector<CardCollection> cards) { m_cardsToToast = std::move(cards); }
    void PerformToast(const Toast& toast, float rotation, Callback<void()> onFinished) override;

protected:
    void OnDisable() override;
    Routine AnimateToastParticles(Ref<Rectangle> target) override;
    void OnAnimateParticlesEndCallback() override;

private:
    // One stack in its slot, and then on its way.
    class CardSet : public Tracked {
    public:
        CardSet(Object& slot, CardCollection cards);
        bool HasCard() const { return bool(m_spawnedCard); }
        void Fly(Vector3 target, Callback<void()> onArrived);
        void ReturnCard();
        void Cancel();

    private:
        void OnFirstArrived(RewardParticleType type, float secondsUntilLast);

        Ref<Object> m_mainGroup;
        CardCollection m_cardCollection;
        Ref<Object> m_spawnedCard;
        RewardParticleType m_rewardParticleType;
        Callback<void()> m_endCodeCallback;
        Ref<Running> m_endCodeAnimationCoroutine;
    };

    std::vector<CardCollection> m_cardsToToast;
    std::list<CardSet> m_cards;
    int m_cardsAnimatingAmount = 0;

    DESCRIBE(ToastCardsUI, ToastUI)
};
