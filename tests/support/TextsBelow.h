#pragma once
#include "core/Engine.h"
#include "engine/ui/Text.h"

// Returns all enabled texts on an object and below it.
inline std::vector<std::string> TextsBelow(const Component& component) {
    std::vector<std::string> texts;
    for (const Ref<Text>& text : component.GetObject().FindAllBelow<Text>())
        if (text->Enabled()) texts.push_back(text->GetText());
    return texts;
}
