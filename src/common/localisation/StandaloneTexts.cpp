/*
 * Reads the packaged file directly instead of through a routine, so the texts are in place when
 * OnCreate returns. An existing StringTable is left alone.
 */
#include "common/localisation/StandaloneTexts.h"
#include "common/localisation/StringTable.h"
#include "engine/io/Files.h"
#include <string>

REGISTER_TYPE(StandaloneTexts);

void StandaloneTexts::OnCreate() {
    if (StringTable::NotNull()) return;
    const Result<std::string> bytes = Files::Read(StringTable::GetStreamingAssetsLanguagePath(m_language));
    if (bytes) GetObject().Add<StringTable>().UpdateLocalisationDefinition(*bytes);
    else LogError("no packaged texts: {}", bytes.error());
}
