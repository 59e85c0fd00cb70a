#include "engine/ui/gui/GuiSkin.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(GuiSkin);

Gui::Style& GuiSkin::Named(std::string_view name) {
    const auto found = std::ranges::find(customStyles, name, &NamedStyle::name);
    if (found == customStyles.end()) throw std::logic_error(fmt::format("{} has no style \"{}\"", ToText(), name));
    return *found;
}

}
