/*
 * Offers the text without its byte-order mark; the stored bytes stay unchanged.
 */
#include "engine/assets/TextAsset.h"
#include "engine/text/Strings.h"

namespace engine {

REGISTER_TYPE(TextAsset);
DOWNLOADABLE(TextAsset);

std::string_view TextAsset::Text() const { return WithoutByteOrderMark(m_bytes); }

}
