#include "devtools/selectors/DebugSelectLanguage.h"
#include "common/localisation/Language.h"
#include "core/collections/EnumData.h"

REGISTER_TYPE(DebugSelectLanguage);

void DebugSelectLanguage::OnEnable() {
    std::vector<std::string> names = EnumData<Languages>::Names();
    std::ranges::sort(names);
    Offer(*m_languageDropDown, names, NameOf(Language::GetLanguage()));
}

void DebugSelectLanguage::Choose(std::string_view name) {
    Language::OverrideLanguage(*ParseEnumeration<Languages>(name));
}
