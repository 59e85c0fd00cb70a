#pragma once
#include "common/localisation/StringTable.h"

// The table that the game places in its scene: it uses the cache, unless an older version of the game wrote that.
class StringTableVrisk : public StringTable {
protected:
    bool IsDirty() const override { return true; }
    std::string_view GetClientVersion() const override;

    DESCRIBE(StringTableVrisk, StringTable)
};
