#include "menus/characters/lists/CardCarouselRolvo.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardSystem.h"

REGISTER_TYPE(CardCarouselRolvo);

void CardCarouselRolvo::StartCarousel(std::span<const std::string> characterIDs, std::string initialCharacterID) {
    if (characterIDs.empty()) return;
    if (!m_isInitialised) SetItems(characterIDs);
    StopRoutine(m_setupCoroutine);
    m_setupCoroutine = StartRoutine(SetupAfterFrame(std::move(initialCharacterID)));
}

void CardCarouselRolvo::SetItems(std::span<const std::string> characterIDs) {
    Models models;
    for (const std::string& id : characterIDs) {
        auto model = std::make_unique<CharacterCardModel>();
        model->CharacterID = id;
        model->Rarity = CharacterCardSystem::GetCharacterRarity(id);
        model->AmountCollected = CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory(id);
        models.push_back(std::move(model));
    }
    SetData(std::move(models));
}

Routine CardCarouselRolvo::SetupAfterFrame(std::string initialCharacterID) {
    co_await NextFrame();
    ScrollToCard(initialCharacterID, /*instant=*/true);
    m_isInitialised = true;
    OnScrollPositionChanged();
}

void CardCarouselRolvo::ClearAdapter() {
    StopRoutine(m_setupCoroutine);
    m_isInitialised = false;
    m_focusedIndex = -1;
    m_focusedCard = {};
    ClearData();
}

std::unique_ptr<ItemViewHolder> CardCarouselRolvo::MakeHolder(int) {
    return Make<CardCarouselViewHolder>(*m_parameters.TemplateSpace, Bind<&CardCarouselRolvo::OnCardClicked>(this));
}

// Makes the cards smaller on screens with little height. Adds padding, so that the first and the last card can be
// scrolled to the middle.
void CardCarouselRolvo::CollectItemSizes(std::span<float> sizes) {
    constexpr float largestShare = 0.38f; // largest height of a card, as a fraction of the viewport's height
    const float size = std::min(m_parameters.defaultItemSize, ViewportLength() * largestShare);
    std::ranges::fill(sizes, size);
    m_parameters.padding.top = m_parameters.padding.bottom = (ViewportLength() - size) / 2;
}

Ref<CharacterCardFullSized> CardCarouselRolvo::FocusedCard() const { return m_focusedCard; }

void CardCarouselRolvo::RefreshVisibleCards(bool checkUpgrades) {
    for (CardCarouselViewHolder& holder : Visible()) holder.RefreshCard(checkUpgrades);
}

void CardCarouselRolvo::ScrollToCard(std::string_view characterID, bool instant) {
    for (int item = 0; item < ItemCount(); ++item)
        if (static_cast<const CharacterCardModel&>(ModelAt(item)).CharacterID == characterID)
            return ScrollToIndex(item, instant);
}

void CardCarouselRolvo::ScrollToIndex(int itemIndex, bool instant) {
    if (itemIndex < 0 || itemIndex >= ItemCount()) return;
    if (instant) return ScrollTo(itemIndex, 0.5f, 0.5f);
    if (m_focusedIndex < 0) return;
    const int distance = std::max(std::abs(itemIndex - m_focusedIndex), 1);
    SmoothScrollTo(itemIndex, m_parameters.SingleCardScrollDuration * float(distance), 0.5f, 0.5f);
}

void CardCarouselRolvo::OnCardClicked(std::string_view characterID) { ScrollToCard(characterID, /*instant=*/false); }

void CardCarouselRolvo::OnScrollPositionChanged() {
    if (!m_isInitialised || VisibleHolders().empty()) return;
    FocusOnCentreCard();
    OffsetObjectsAlongCurve();
    RefreshOrderedObjects();
}

void CardCarouselRolvo::FocusOnCentreCard() {
    const CardCarouselViewHolder& middle = Of(*MiddleHolder());
    // Return if the focus hasn't changed. Compare the index too, because card objects are reused for other characters.
    if (!middle.LoadedCard() || (middle.ItemIndex() == m_focusedIndex && middle.LoadedCard() == m_focusedCard)) return;
    if (m_focusedCard) m_focusedCard->StopSheen();
    m_focusedIndex = middle.ItemIndex();
    m_focusedCard = middle.LoadedCard();
    m_orderedItems = {-1, -1};
    QVUIEffectManager::Instance()->PlayAudioClip(m_parameters.SoundEffect);
    m_onCardFocused(*m_focusedCard);
}

void CardCarouselRolvo::OffsetObjectsAlongCurve() {
    const float defaultX = m_parameters.TemplateSpace->AnchoredPosition().x;
    for (CardCarouselViewHolder& holder : Visible()) {
        const int item = holder.ItemIndex();
        const float place = Clamp01((InsetOf(item) + ItemSize(item) / 2) / ViewportLength());
        const float bend = m_parameters.WheelCurvature.Evaluate(place), scale = m_parameters.WheelScale.Evaluate(place);
        Rectangle& root = holder.Root();
        root.SetAnchoredPosition({defaultX + (m_parameters.FlipCurve ? -bend : bend), root.AnchoredPosition().y});
        root.GetObject().SetLocalScale({scale, scale, 1});
        if (item == m_focusedIndex) m_parameters.Shade->GetObject().SetLocalPosition(root.GetObject().LocalPosition());
    }
}

// Sets the drawing order. Cards near the focused card are drawn above those further away. On top come a dark shade and
// then the focused card.
void CardCarouselRolvo::RefreshOrderedObjects() {
    const std::pair inSight(Visible().front().ItemIndex(), Visible().back().ItemIndex());
    const ItemViewHolder* focused = HolderOf(m_focusedIndex);
    if (!focused || inSight == m_orderedItems) return;
    m_orderedItems = inSight;

    for (int item = inSight.first; item < m_focusedIndex; ++item) HolderOf(item)->Root().GetObject().MoveLast();
    for (int item = inSight.second; item > m_focusedIndex; --item) HolderOf(item)->Root().GetObject().MoveLast();
    m_parameters.Shade->GetObject().MoveLast();
    focused->Root().GetObject().MoveLast();
}
