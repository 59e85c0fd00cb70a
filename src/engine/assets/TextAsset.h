#pragma once
#include "engine/base/Asset.h"
#include <string>

namespace engine {

// A file of the content as it is: text or bytes.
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
