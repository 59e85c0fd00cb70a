/*
 * Measures and draws the icon and the tagged text of one GUI control. Size(), Box() and Draw() all
 * rely on Write(), a single walk over the text that measures and, if it gets an origin, also
 * draws, so both uses break lines at the same places. The constructor settles the text width that
 * this walk wraps or cuts at. The text and the style are not copied, so both must outlive the
 * object.
 */
#include "engine/ui/gui/GuiText.h"
#include "engine/ui/gui/GuiPass.h"
#include "engine/ui/text/TextTags.h"

namespace engine {
namespace {

// A bold word is drawn twice, half a unit apart, because there is no bold font.
void DrawWord(std::string_view word, Vector2 place, float size, Colour colour, bool bold) {
    constexpr float boldStep = 0.5f;
    ImDrawList& list = *ImGui::GetWindowDrawList();
    // Vertices from this index on belong to this word, so the shift leaves earlier text in the
    // window alone.
    const int first = list.VtxBuffer.Size;
    list.AddText(nullptr, size, ToIm(place), ImGui::GetColorU32(ToIm(colour)), word.begin(), word.end());
    if (!bold) return;
    // Shift the vertices, because AddText() would round the position to whole units.
    for (int i = first; i < list.VtxBuffer.Size; ++i) list.VtxBuffer[i].pos.x += boldStep;
    DrawWord(word, place, size, colour, /*bold=*/false);
}

}

std::string GuiText::Plain(std::string_view text) {
    constexpr std::size_t longest = 64;
    std::string plain;
    TextTags tags;
    // Tags are read before the bounds test, because a tag at the end of the text can move `at` to
    // the end.
    for (std::size_t at = 0; tags.Read(text, at), at < text.size() && plain.size() < longest;) plain += text[at++];
    return plain;
}

// With a style width of 200, a padding of 10 and no icon, the text gets 180. IconWidth() reads
// m_text, m_style and m_icon, so m_textWidth must stay declared after them.
GuiText::GuiText(std::string_view text, const Gui::Style& style, Ref<Sprite> icon, Vector2 padding, float room)
    : m_text(text), m_style(style), m_icon(icon && icon->GetTexture() ? icon : nullptr), m_padding(padding),
      m_textWidth((style.size.x > 0 ? style.size.x : room) - 2 * padding.x - IconWidth()) {}

float GuiText::IconWidth() const { return m_icon ? LineHeight(m_style) + (m_text.empty() ? 0 : Gui::spacing) : 0; }

Vector2 GuiText::Size() const {
    if (!m_size) m_size = Write({}) + Vector2(IconWidth(), 0);
    return *m_size;
}

Vector2 GuiText::Box() const {
    const auto along = [&](int axis) {
        return m_style.size[axis] > 0 ? m_style.size[axis] : Size()[axis] + 2 * m_padding[axis];
    };
    return glm::max(Vector2(along(0), along(1)), 1.0f);
}

void GuiText::Draw(const Rect& box) const {
    ImGui::PushClipRect(ToIm(box.Min()), ToIm(box.Max() - Vector2(m_padding.x / 2, 0)), true);
    // In a low box the vertical padding shrinks to keep the text centred: a height of 30 with text
    // of 20 and a padding of 8 leaves 10, so the padding becomes 5.
    const Vector2 spare = box.Size() - Size(),
                  padding = glm::min(m_padding, {m_padding.x, std::max(spare.y / 2, 0.0f)});
    Vector2 origin = box.Min() + padding + glm::max(spare - 2.0f * padding, 0.0f) * RoomBefore(m_style.align);
    if (m_icon) {
        const Rect& area = m_icon->Area();
        ImGui::GetWindowDrawList()->AddImage(
            m_icon->GetTexture().Get(), ToIm(origin), ToIm(origin + LineHeight(m_style)), {area.x, area.YMax()},
            {area.XMax(), area.y}, ImGui::GetColorU32(ToIm(Gui::Tint().all * Gui::Tint().content)));
    }
    Write(origin + Vector2(IconWidth(), 0));
    ImGui::PopClipRect();
}

Vector2 GuiText::Write(std::optional<Vector2> origin) const {
    const ImFont& font = *ImGui::GetFont();
    const float line = LineHeight(m_style);
    const bool isCutOff = !m_style.wrap && m_style.size.x > 0;
    const auto widthOf = [&](std::string_view word) {
        return font.CalcTextSizeA(line, largestFloat, 0, word.begin(), word.end()).x;
    };
    TextTags tags;
    Vector2 pen, size(0, line);
    for (std::size_t at = 0;;) {
        if (m_style.tags) tags.Read(m_text, at);
        // Text past the edge is skipped up to the next line feed. If there is none, `at` becomes
        // npos and the walk ends.
        if (isCutOff && pen.x > m_textWidth) at = m_text.find('\n', at);
        if (at >= m_text.size()) return size;

        const bool feed = m_text[at] == '\n';
        // A word keeps the space before it: "Buy now" gives "Buy" and " now".
        std::string_view word = m_text.substr(at, feed ? 0 : m_text.find_first_of(" <\n", at + 1) - at);
        float width = widthOf(word);
        // The test for pen.x > 0 keeps a word that is too wide from wrapping again and again at
        // the start of a line.
        if (feed || (m_style.wrap && pen.x > 0 && pen.x + width > m_textWidth)) {
            pen = {0, pen.y + line};
            at += feed || word.starts_with(' ');
            continue;
        }
        // Split a word that is wider than the text area, but not if the area is so narrow that hardly a letter would
        // fit.
        if (m_style.wrap && width > m_textWidth && m_textWidth > line) {
            const char* rest = nullptr;
            width = font.CalcTextSizeA(line, m_textWidth, 0, word.begin(), word.end(), &rest).x;
            // If not even one letter fits, the word stays whole, because an empty one would never
            // move `at` forward.
            if (rest > word.begin()) word = {word.begin(), rest};
        }
        if (origin) {
            const Colour colour = tags.GetColour().value_or(m_style.colour) * Gui::Tint().all * Gui::Tint().content;
            DrawWord(word, *origin + pen, line, colour, tags.Bold());
        }
        at += word.size();
        pen.x += width;
        size = glm::max(size, pen + Vector2(0, line));
    }
}

}
