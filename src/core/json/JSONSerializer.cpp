#include "core/json/JSONSerializer.h"
#include "core/json/JSONReader.h"
#include "core/logging/QVOutput.h"

namespace Quovell::JSONSerializer {

Result<JSONTree<>> TryDecode(std::string_view json) { return JSONReader::Read(json); }

JSONTree<> Decode(std::string_view json) { return TryDecode(json).value_or(nullptr); }

JSONTree<> Decode(std::span<const std::uint8_t> asciiBytes) {
    std::string json;
    for (const std::uint8_t byte : asciiBytes) json += byte > 127 ? '?' : char(byte);
    return Decode(json);
}

JSONTree<JSONHashtable> DecodeObject(std::string_view json) { return Decode(json).As<JSONHashtable>(); }

void LogDecodeFailure(std::string_view json) { QVOutput::LogError("Failed to decode json: {}", json); }

}
