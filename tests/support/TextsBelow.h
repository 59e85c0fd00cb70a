#pragma once
#include "core/Engine.h"
#include "engine/ui/Text.h"

// What an object and all below it say.
inline std::vector<std::string> TextsBelow(const Component& component) {
    std::vector<std::string> texts;
    for (const Ref<Text>& text : component.GetObject().FindAllBelow<Text>())
        if (text->Enabled()) texts.push_back(text->GetText());
    return texts;
}
