#include "progress/characters/cards/CharacterCardUISystem.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Rectangle.h"
#include "progress/characters/cards/CardUIPool.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardUIStackHelper.h"

namespace {

bool IsGoing(Ref<Object> object) {
    while (object && !object->MarkedToGo()) object = object->Parent();
    return bool(object);
}

}

CharacterCardUISystem& CharacterCardUISystem::Instance() { return *ProcessManager::GetSystem<CharacterCardUISystem>(); }

Ref<CharacterCardUISystem> CharacterCardUISystem::Find() {
    return ProcessManager::GetSystemSafe<CharacterCardUISystem>();
}

CharacterCardUISystem::CharacterCardUISystem() {
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&CharacterCardUISystem::ShutdownSystem>(this));
}

void CharacterCardUISystem::ShutdownSystem() {
    m_cardsLibrary.clear();
    m_cardOffsets.clear();
    UnloadAllCards();
    m_isShuttingDown = true;
}

void CharacterCardUISystem::SetupPrefabLibrary(std::span<const Ref<Card>> cards) {
    m_cardsLibrary.clear();
    for (const Ref<Card>& card : cards) m_cardsLibrary.emplace(card->Identifier(), card);
}

void CharacterCardUISystem::SetupCardPools(std::span<const Ref<CardUIPool>> pools) {
    m_pools.clear();
    for (const Ref<CardUIPool>& pool : pools) m_pools.emplace(pool->CardPoolType(), pool);
}

CharacterImageOffset CharacterCardUISystem::OffsetOf(std::string_view characterID) const {
    const CharacterImageOffset* offset = CharacterImageOffset::Find(m_cardOffsets, characterID);
    return offset ? *offset : CharacterImageOffset();
}

Ref<CardUIPool> CharacterCardUISystem::GetCardPool(CharacterCardIdentifier kind) const {
    const auto found = m_pools.find(kind);
    return found == m_pools.end() ? nullptr : found->second;
}

Ref<CharacterCardImageLoader> CharacterCardUISystem::GetCardTemplate(CharacterCardIdentifier kind) const {
    const auto found = m_cardsLibrary.find(kind);
    return found == m_cardsLibrary.end() ? nullptr : found->second;
}

Ref<CharacterCardImageLoader> CharacterCardUISystem::GetCardTemplateClone(CharacterCardIdentifier kind,
                                                                          Ref<Object> parent) const {
    const Ref<Card> source = GetCardTemplate(kind);
    return source ? Ref(CopyOf(*source, parent)) : nullptr;
}

CharacterCardUISystem::HandedOut CharacterCardUISystem::TakeCard(CharacterCardIdentifier kind) const {
    if (const Ref<CardUIPool> pool = GetCardPool(kind))
        if (const auto pooled = pool->SpawnInstance({}, noRotation, Vector3(1)))
            return {pooled.instance, pool, pooled.index};
    return {.card = GetCardTemplateClone(kind, {}), .pool = {}};
}

Ref<CharacterCardImageLoader> CharacterCardUISystem::GetLoadedCardPrefab(CharacterCardIdentifier kind,
                                                                         Ref<Object> parent) {
    return GetAssignedCard({}, kind, parent);
}

Ref<CharacterCardImageLoader> CharacterCardUISystem::GetAssignedCard(std::string_view characterID,
                                                                     CharacterCardIdentifier kind, Ref<Object> parent) {
    const HandedOut taken = TakeCard(kind);
    if (!taken.card) {
        QVOutput::LogError("Failed to get cloned card of specified type and rarity ({0}/{1}).", NameOf(kind.m_cardType),
                           NameOf(kind.m_rarity));
        return {};
    }
    // Forget the cards that were destroyed with their parents.
    std::erase_if(m_handedOut, [](const HandedOut& entry) { return !entry.card; });
    m_handedOut.push_back(taken);

    Object& object = taken.card->GetObject();
    SetCardToDefaultState(*taken.card);
    object.SetParent(parent, Keep::Local);
    ResetLocalTransformAndApplyScale(object, 1);
    taken.card->SetCharacterAndRefresh(characterID); // before SetActive, which loads the character's portrait
    object.SetActive(true);
    return taken.card;
}

Ref<CharacterCardImageLoader> CharacterCardUISystem::SpawnAndScaleCardToParent(Object& parent,
                                                                               std::string_view characterID,
                                                                               CharacterCardIdentifier kind,
                                                                               int quantity, bool showQuantity) {
    const Ref<Card> card = GetAssignedCard(characterID, kind, parent);
    if (!card) return {};
    card->SetQuantityCollected(quantity);
    if (const auto stack = card->StackHelper()) stack->ShowQuantity(showQuantity);
    ResetLocalTransformAndApplyScale(card->Root().GetObject(), GetScaleFactor(card->Root(), Rectangle::Of(parent)));
    return card;
}

void CharacterCardUISystem::SetCardToDefaultState(Card& card) {
    const Ref<CharacterCardFullSized> large = Ref(card).As<CharacterCardFullSized>();
    ResetLocalTransformAndApplyScale(card.Root().GetObject(), 1);
    card.SetUpgradeIconAllowed(false, /*performCheckAndRefresh=*/true);
    card.SetNameActive(bool(large));
    if (!large) return;
    large->ClearButtonClickCallbacks();
    large->ResetInternalScale();
    large->SetButtonEnabled(true);
    large->EnableQuantityPill(true);
}

float CharacterCardUISystem::GetScaleFactor(const Rectangle& card, const Rectangle& parent) {
    return std::min(parent.Width() / card.Width(), parent.Height() / card.Height());
}

void CharacterCardUISystem::ResetLocalTransformAndApplyScale(Object& object, float scaleFactor) {
    object.SetLocalScale({scaleFactor, scaleFactor, 1});
    object.SetLocalPosition({});
    object.SetLocalRotation(noRotation);
}

bool CharacterCardUISystem::UnloadCard(Card& card) {
    const auto found = std::ranges::find(m_handedOut, Ref(card), &HandedOut::card);
    if (found == m_handedOut.end()) {
        QVOutput::LogError(!m_isShuttingDown, "Attempting to unload a card that isn't in use or wasn't created using "
                                              "CharacterCardUISystem.");
        return m_isShuttingDown;
    }
    const HandedOut entry = *found;
    m_handedOut.erase(found);

    // Don't return a card to the pool if it is being destroyed with its parent.
    if (entry.pool && !IsGoing(card.GetObject())) entry.pool->ReturnToPool({entry.card, entry.index});
    else card.GetObject().Destroy();
    return true;
}

void CharacterCardUISystem::UnloadAllCards() {
    for (const HandedOut& entry : std::vector(m_handedOut))
        if (entry.pool && entry.card) UnloadCard(*entry.card);
}
