/*
 * Reverses the children only if data for the current language exists and marks it as right to
 * left.
 */
#include "spare/common/localisation/ReverseOrderOnLanguage.h"
#include "common/localisation/LocalisationMessages.h"
#include "common/localisation/StringTable.h"

REGISTER_TYPE(ReverseOrderOnLanguage);

void ReverseOrderOnLanguage::Evaluate() {
    const ClientDataAPI::SupportedLanguage* language = StringTable::GetCurrentLanguageData();
    if (language && language->isRTL) ReverseChildren();
}

// Moves each child to the front in turn: A B C becomes B A C, then C B A. A second call restores
// the order.
void ReverseOrderOnLanguage::ReverseChildren() {
    for (const Ref<Object>& child : GetObject().Children()) child->MoveFirst();
}
