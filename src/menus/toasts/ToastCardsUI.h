#pragma once

#include "menus/toasts/ToastUI.h"
#include "progress/characters/cards/CharacterCardUILibrary.h"
#include <list>

enum class RewardParticleType : int;

// The notification (toast) about collected character cards. Shows the characters with the most new cards. Their cards
// then fly to a button of the main menu.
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
    // A stack of cards, which is first shown in its slot on the toast and then flies to a button of the main menu.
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
