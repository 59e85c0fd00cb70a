#pragma once
#include "core/json/JSONObjectPooled.h"
#include <optional>
#include <string_view>

namespace Quovell {

// A node that holds a text. If it has no text, GetValue returns an empty string, and Encode writes "null" in quotes.
class JSONString final : public JSONObjectPooled<JSONString> {
public:
    static constexpr int poolSize = 1000;

    static JSONTree<JSONString> Create(std::optional<std::string_view> text);

    const std::string& GetValue() const { return m_value; }
    void SetValue(std::optional<std::string_view> text);

    void Encode(std::string& json) const override;
    JSONTree<> Clone() const override;

private:
    friend class JSONReader;
    void Reset() override { SetValue(std::nullopt); }

    std::string m_value;
    bool m_hasText = false;
};

}

using Quovell::JSONString;
