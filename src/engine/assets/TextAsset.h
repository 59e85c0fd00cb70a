#pragma once
#include "engine/base/Asset.h"
#include <string>

namespace engine {

// The unchanged text or bytes of a content file.
class TextAsset : public Asset {
public:
    const std::string& Bytes() const { return m_bytes; }
    std::string_view Text() const; // without a byte-order mark
    void SetBytes(std::string bytes) { m_bytes = std::move(bytes); }

private:
    std::string m_bytes;

    DESCRIBE(TextAsset, Asset, m_bytes)
};

}
