#pragma once
#include "common/localisation/StringTable.h"

// The StringTable of the game. Also loads texts from the cache, but not those of an older game version.
class StringTableVrisk : public StringTable {
protected:
    bool IsDirty() const override { return true; }
    std::string_view GetClientVersion() const override;

    DESCRIBE(StringTableVrisk, StringTable)
};
