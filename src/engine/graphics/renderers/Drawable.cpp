#include "engine/graphics/renderers/Drawable.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

struct ActiveDrawables {
    ActiveDrawables() { Painter::Start(); }

    std::vector<Drawable*> all;
};

}

REGISTER_TYPE(Drawable);

std::span<Drawable* const> Drawable::AllActive() { return Shared<ActiveDrawables>().all; }

bool Drawable::IsShownBy(const Camera* camera) const {
    return camera && camera->CullingMask().Has(GetObject().Layer());
}

void Drawable::OnEnable() {
    std::vector<Drawable*>& all = Shared<ActiveDrawables>().all;
    m_listIndex = all.size();
    all.push_back(this);
}

void Drawable::OnDisable() {
    std::vector<Drawable*>& all = Shared<ActiveDrawables>().all;
    // Do nothing if this component is not in the list. It is missing if a subclass's OnEnable() has failed before it
    // called Drawable::OnEnable().
    if (m_listIndex >= all.size() || all[m_listIndex] != this) return;
    all[m_listIndex] = all.back();
    all[m_listIndex]->m_listIndex = m_listIndex;
    all.pop_back();
}

}
