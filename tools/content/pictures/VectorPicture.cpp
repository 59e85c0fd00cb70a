/*
 * Turns SVG text into pixels and into the fields of a sprite. Parse hands the text to librsvg,
 * then reads the size, then the extra root attributes: the border is checked against the size, and
 * the pixel limit needs both size and resolution. Render draws with cairo, converts the result to
 * straight alpha and fills the colours of invisible pixels. Size and border stay in the drawing's
 * own units; PixelSize is where the resolution comes in.
 */
#include "content/pictures/VectorPicture.h"
#include "content/Recipe.h"
#include "engine/io/XmlNode.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <librsvg/rsvg.h>

namespace content {
namespace {

// The upper limit for `smaller-copies`, and also its default when the picture repeats.
constexpr int mostSmallerCopies = 12;

// Reads an attribute such as "4 8 4 8". A single number sets all `numbers`. If the attribute is missing, they stay
// unchanged. Returns false if it holds anything else.
bool ReadNumbers(const XmlNode& root, std::string_view attribute, std::span<float> numbers) {
    const std::optional<std::string> text = root.GetAttribute(attribute);
    if (!text) return true;
    // Commas count as spaces, so "4,8,4,8" reads like "4 8 4 8". An empty attribute gives no words
    // and is refused below.
    const std::vector<std::string> words = Split(ReplaceAll(*text, ",", " "), ' ', EmptyParts::Drop);
    if (words.size() != 1 && words.size() != numbers.size()) return false;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        // With a single word the index is always 0, so "4" fills every entry.
        const std::optional<float> number = ParseNumber<float>(words[i % words.size()]);
        if (!number || !std::isfinite(*number)) return false;
        numbers[i] = *number;
    }
    return true;
}

// Cairo stores channels already multiplied by alpha, so this divides them again, rounding to
// nearest. With alpha 128, a stored 64 becomes (64 * 255 + 64) / 128 = 128. The cap at 255 catches
// a channel that exceeds its alpha.
Colour32 FromPremultiplied(std::uint32_t argb) {
    const std::uint32_t alpha = argb >> 24;
    if (alpha == 0) return {};
    const auto channel = [&](int shift) {
        return std::uint8_t(std::min(((argb >> shift & 255) * 255 + alpha / 2) / alpha, 255u));
    };
    return {channel(16), channel(8), channel(0), std::uint8_t(alpha)};
}

// Floods outwards from all visible pixels at once. `front` is a queue that grows while it is read,
// so pixels are reached in order of their distance in horizontal and vertical steps. A picture
// without visible pixels stays as it is.
void SpreadColours(Picture& picture) {
    std::vector<glm::ivec2> front;
    std::vector<bool> coloured(picture.pixels.size());
    for (int i = 0; i < std::ssize(picture.pixels); ++i) {
        if (picture.pixels[i].a == 0) continue;
        coloured[i] = true;
        front.emplace_back(i % picture.width, i / picture.width);
    }
    for (std::size_t next = 0; next < front.size(); ++next) {
        const glm::ivec2 from = front[next];
        for (const glm::ivec2& step : {glm::ivec2(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
            // At an edge the clamp leads back to `from`, which is already coloured and therefore
            // skipped.
            const glm::ivec2 to = glm::clamp(from + step, {0, 0}, {picture.width - 1, picture.height - 1});
            if (coloured[to.y * picture.width + to.x]) continue;
            coloured[to.y * picture.width + to.x] = true;
            picture.At(to.x, to.y) = picture.At(from.x, from.y);
            picture.At(to.x, to.y).a = 0;
            front.push_back(to);
        }
    }
}

Authored Numbers(std::string name, std::initializer_list<float> numbers) {
    std::vector<Authored> items;
    for (const float number : numbers) items.push_back(Field("", number));
    return Authored::List(std::move(items), std::move(name));
}

}

Result<VectorPicture> VectorPicture::Parse(const std::string& text) {
    GError* error = nullptr;
    RsvgHandle* drawing = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    if (!drawing) {
        const std::unique_ptr<GError, decltype(&g_error_free)> owned(error, &g_error_free);
        return Failure(Trimmed(error ? error->message : "this is no SVG"));
    }
    VectorPicture picture;
    // Copies of the picture share this handle, and the last one releases it.
    picture.m_drawing.reset(drawing, &g_object_unref);
    if (const Result<> read = picture.ReadSize(); !read) return Failure(read.error());
    if (const Result<> read = picture.ReadAttributes(text); !read) return Failure(read.error());
    if (const glm::ivec2 pixels = picture.PixelSize(); std::max(pixels.x, pixels.y) > Picture::largestSide)
        return Failure(fmt::format("a side has at most {} pixels: lower the resolution", Picture::largestSide));
    return picture;
}

Result<> VectorPicture::ReadSize() {
    double width = 0, height = 0;
    // This fails if the size cannot be turned into pixels, as with percentages. The viewBox then
    // supplies the size, and an empty box is refused below.
    if (!rsvg_handle_get_intrinsic_size_in_pixels(m_drawing.get(), &width, &height)) {
        RsvgRectangle box{};
        rsvg_handle_get_intrinsic_dimensions(m_drawing.get(), nullptr, nullptr, nullptr, nullptr, nullptr, &box);
        width = box.width;
        height = box.height;
    }
    if (width <= 0 || height <= 0) return Failure("the root needs a width and a height, or a viewBox");
    m_size = {width, height};
    return {};
}

Result<> VectorPicture::ReadAttributes(const std::string& text) {
    const Result<XmlNode> document = XmlNode::Parse(text);
    if (!document) return Failure(document.error());
    const XmlNode root = document->SelectFirst("/*").value();

    if (!ReadNumbers(root, "pivot", {&m_pivot.x, 2}))
        return Failure("pivot is two shares of the size, from the lower left");
    if (!ReadNumbers(root, "border", {&m_border.x, 4}))
        return Failure("border is one number, or left, bottom, right and top");
    // The order is left, bottom, right, top, so x + z is horizontal. In a picture 16 wide, 8 on
    // each side just fits.
    if (m_border.x + m_border.z > m_size.x || m_border.y + m_border.w > m_size.y)
        return Failure("the border is wider than the picture");
    if (!ReadNumbers(root, "resolution", {&m_resolution, 1}) || m_resolution <= 0)
        return Failure("resolution is the number of pixels for a unit, above 0");

    const std::optional<bool> repeats = ParseNumber<bool>(root.GetAttribute("repeat").value_or("false"));
    if (!repeats) return Failure("repeat is true or false");
    // The default depends on `repeat`, so that has to be read first. A fraction is cut off when
    // stored: 2.7 becomes 2.
    float copies = *repeats ? mostSmallerCopies : m_sampling.smallerCopies;
    if (!ReadNumbers(root, "smaller-copies", {&copies, 1}) || copies < 0 || copies > mostSmallerCopies)
        return Failure(fmt::format("smaller-copies is a number from 0 to {}", mostSmallerCopies));
    m_sampling = {*repeats, int(copies)};
    return {};
}

glm::ivec2 VectorPicture::PixelSize(float scale) const {
    const Vector2 size = m_size * m_resolution * scale;
    // A thin side still gets one pixel: 0.5 units at resolution 2 and scale 0.1 would round to 0.
    return {std::max(RoundToInt(size.x), 1), std::max(RoundToInt(size.y), 1)};
}

Picture VectorPicture::Render(float scale) const {
    const glm::ivec2 size = PixelSize(scale);
    std::vector<std::uint32_t> drawn(std::size_t(size.x) * size.y);
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(drawn.data()), CAIRO_FORMAT_ARGB32, size.x, size.y, size.x * sizeof(drawn[0]));
    cairo_t* pen = cairo_create(surface);
    // Scales by the rounded pixel counts, not by the resolution, so the drawing fills the buffer
    // exactly. A width of 10.4 that rounds to 10 pixels is drawn at 10 / 10.4.
    cairo_scale(pen, size.x / m_size.x, size.y / m_size.y);
    const RsvgRectangle viewport{0, 0, m_size.x, m_size.y};
    const bool rendered = rsvg_handle_render_document(m_drawing.get(), pen, &viewport, nullptr);
    // Both are released before the check, so that the exception leaks neither.
    cairo_destroy(pen);
    cairo_surface_destroy(surface);
    if (!rendered) throw std::runtime_error("an SVG picture cannot be drawn");

    Picture picture = Picture::Filled(size.x, size.y);
    // Cairo's first row is the top one; here it goes to the highest y.
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) picture.At(x, size.y - 1 - y) = FromPremultiplied(drawn[y * size.x + x]);
    SpreadColours(picture);
    return picture;
}

// `size` and `border` are in the drawing's units, so a higher resolution adds pixels without
// enlarging the sprite.
Authored VectorPicture::SpriteFields(std::string texture, const Rect& area) const {
    return Authored::Map({Field("texture", std::move(texture)),
                          Numbers("area", {area.x, area.y, area.width, area.height}),
                          Numbers("size", {m_size.x, m_size.y}), Numbers("pivot", {m_pivot.x, m_pivot.y}),
                          Numbers("border", {m_border.x, m_border.y, m_border.z, m_border.w})});
}

}
