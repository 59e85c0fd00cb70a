/*
 * Copies the text of one identifier from the StringTable to a label. Changes of the identifier or
 * of the table go through MakeDirty, which leaves the work to a routine in the next frame, while
 * OnEnable writes the text at once. The component listens to the table only while it is enabled.
 */
#include "common/localisation/LocalisedUIString.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/SceneText.h"

REGISTER_TYPE(LocalisedUIString);
DOWNLOADABLE(LocalisedUIString, SetIdentifier);

void LocalisedUIString::SetIdentifier(Strings identifier) {
    m_identifier = identifier;
    MakeDirty();
}

void LocalisedUIString::MakeDirty() {
    // While a routine is waiting, further calls start no second one, because it reads m_identifier
    // only when it runs. An inactive label starts none, since OnEnable updates it.
    if (Active() && !m_updating) m_updating = StartRoutine(UpdateInNextFrame());
}

Routine LocalisedUIString::UpdateInNextFrame() {
    co_await NextFrame();
    UpdateString();
}

void LocalisedUIString::UpdateString() { UpdateString(GetLocalisedText()); }

// An update that is already waiting replaces `overrideText` in the next frame.
void LocalisedUIString::UpdateString(std::string_view overrideText) {
    if (!m_label && !m_sceneLabel) FindTextTargets();
    if (m_label) m_label->SetText(overrideText);
    if (m_sceneLabel) m_sceneLabel->SetText(overrideText);
}

std::string_view LocalisedUIString::GetLocalisedText() const {
    if (const StringTable::StringEntry* entry = StringTable::GetStringAndNumArgs(m_identifier)) return entry->content;
    // No text was found for m_identifier. Show an error, unless the identifier is NONE or the texts aren't loaded yet.
    return m_identifier == Strings::NONE || !StringTable::AreStringsLoaded() ? "" : "NO STRING_ID SET";
}

void LocalisedUIString::FindTextTargets() {
    m_label = GetObject().Find<Text>();
    m_sceneLabel = GetObject().Find<SceneText>();
}

void LocalisedUIString::OnEnable() {
    UpdateString();
    StringTable::StringsTableHandlers() += Bind<&LocalisedUIString::MakeDirty>(this);
}

void LocalisedUIString::OnDisable() {
    StringTable::StringsTableHandlers() -= Bind<&LocalisedUIString::MakeDirty>(this);
    StopRoutine(m_updating);
}
