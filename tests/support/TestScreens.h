#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "support/FlowText.h"

// Adds an empty page, overlay or dialog with these fields. Its manager finds it from the next frame on.
template <class T> T& AddScreen(const std::string& fields) {
    engine::Object& object = engine::Object::Make("Screen");
    object.Add<engine::Canvas>().SetEnabled(false);
    object.Add<engine::CanvasGroup>();
    return AddAuthored<T>(object, "{ " + fields + " }");
}
