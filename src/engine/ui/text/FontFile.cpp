#include "engine/ui/text/FontFile.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/io/Files.h"
#include "engine/maths/Scalar.h"
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>
#include <map>

namespace engine {
namespace {

struct OpenFiles {
    OpenFiles() { FT_Init_FreeType(&library); }
    ~OpenFiles() {
        byPath.clear();
        FT_Done_FreeType(library);
    }

    FT_Library library = nullptr;
    std::map<std::string, std::unique_ptr<FontFile>> byPath;
};

// Returns the font that the blob contains, or null if there is none. Takes ownership of the blob.
hb_font_t* FontIn(hb_blob_t* blob) {
    hb_face_t* face = hb_face_create(blob, 0);
    hb_font_t* font = hb_face_get_glyph_count(face) > 0 ? hb_font_create(face) : nullptr;
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return font;
}

// The outline of a glyph as straight lines. To make the glyph thicker, all pixels near these lines are filled. Moving
// the lines outwards instead would make them cross each other.
class Edge {
public:
    void Trace(FT_Outline& outline) {
        static constexpr FT_Outline_Funcs steps{
            .move_to = [](const FT_Vector* to, void* edge) { return static_cast<Edge*>(edge)->m_pen = Point(to), 0; },
            .line_to = [](const FT_Vector* to, void* edge) { return static_cast<Edge*>(edge)->LineTo(Point(to)), 0; },
            .conic_to =
                [](const FT_Vector* control, const FT_Vector* to, void* self) {
                    Edge& edge = *static_cast<Edge*>(self);
                    const Vector2 pull = Point(control) * (2 / 3.0f);
                    return edge.CurveTo(edge.m_pen / 3.0f + pull, Point(to) / 3.0f + pull, Point(to)), 0;
                },
            .cubic_to =
                [](const FT_Vector* first, const FT_Vector* second, const FT_Vector* to, void* edge) {
                    return static_cast<Edge*>(edge)->CurveTo(Point(first), Point(second), Point(to)), 0;
                }};
        m_pieces.clear();
        FT_Outline_Decompose(&outline, &steps, this);
    }

    void TraceBox(Vector2 min, Vector2 max) {
        m_pieces.clear();
        m_pen = min;
        for (const Vector2& corner : {Vector2(min.x, max.y), max, {max.x, min.y}, min}) LineTo(corner);
    }

    // Sets the picture's size to that of the glyph plus a margin, and clears its pixels.
    void Frame(GlyphPicture& picture, float margin) const {
        Vector2 min(infinity), max(-infinity);
        for (const Piece& piece : m_pieces) {
            min = glm::min(min, piece.from - margin);
            max = glm::max(max, piece.from + margin);
        }
        const Vector2 size = glm::ceil(max) - glm::floor(min);
        if (m_pieces.empty() || std::max(size.x, size.y) > largestPicture) return;
        picture.left = FloorToInt(min.x);
        picture.bottom = FloorToInt(min.y);
        picture.width = int(size.x);
        picture.height = int(size.y);
        picture.face.assign(picture.width * picture.height, 0);
    }

    // Returns the squared distance between each pixel's centre and the outline. Only distances up to `reach` are exact:
    // others may be infinite.
    const std::vector<float>& Distances(const GlyphPicture& picture, float reach) {
        m_distances.assign(picture.face.size(), infinity);
        const Vector2 origin(picture.left + 0.5f, picture.bottom + 0.5f);
        for (const Piece& piece : m_pieces) {
            const Vector2 from = piece.from - origin, way = piece.to - piece.from;
            const float perLength = 1 / std::max(glm::dot(way, way), 1e-6f);
            const glm::ivec2 min = glm::max(glm::min(from, from + way) - reach, 0.0f);
            const glm::ivec2 max =
                glm::min(glm::max(from, from + way) + reach, Vector2(picture.width, picture.height) - 1.0f);
            for (int y = min.y; y <= max.y; ++y)
                for (int x = min.x; x <= max.x; ++x) {
                    const Vector2 point = Vector2(x, y) - from;
                    const Vector2 gap = point - way * Clamp01(glm::dot(point, way) * perLength);
                    float& distance = m_distances[y * picture.width + x];
                    distance = std::min(distance, glm::dot(gap, gap));
                }
        }
        return m_distances;
    }

private:
    static constexpr float largestPicture = 1000;
    struct Piece {
        Vector2 from, to;
    };

    static Vector2 Point(const FT_Vector* point) { return Vector2(point->x, point->y) / 64.0f; }
    void LineTo(Vector2 to) { m_pieces.push_back({std::exchange(m_pen, to), to}); }
    void CurveTo(Vector2 first, Vector2 second, Vector2 to) {
        const Vector2 from = m_pen;
        const float bend = std::max(glm::length(from - 2.0f * first + second), glm::length(first - 2.0f * second + to));
        const int steps = Clamp(CeilToInt(std::sqrt(bend * 10)), 1, 32); // enough for an error below a tenth of a pixel
        for (int step = 1; step <= steps; ++step) {
            const float t = float(step) / steps, s = 1 - t;
            LineTo(s * s * s * from + 3 * s * t * (s * first + t * second) + t * t * t * to);
        }
    }

    std::vector<Piece> m_pieces;
    std::vector<float> m_distances;
    Vector2 m_pen;
};

std::uint8_t Grown(std::uint8_t filled, float distance, float radius) {
    const float own = filled / 255.0f;
    const float cover = own >= 0.5f ? own + radius : std::max(own, radius + 0.5f - distance);
    return std::uint8_t(Clamp01(cover) * 255 + 0.5f);
}

void Fill(FT_Library library, FT_Outline& outline, GlyphPicture& picture) {
    FT_Bitmap bitmap{.rows = unsigned(picture.height),
                     .width = unsigned(picture.width),
                     .pitch = -picture.width, // negative: the bottom row comes first
                     .buffer = picture.face.data(),
                     .num_grays = 256,
                     .pixel_mode = FT_PIXEL_MODE_GRAY};
    FT_Outline_Translate(&outline, -picture.left * 64, -picture.bottom * 64);
    FT_Outline_Get_Bitmap(library, &outline, &bitmap);
}

}

FontFile* FontFile::Open(const std::string& path) {
    OpenFiles& files = Shared<OpenFiles>();
    const auto [entry, isNew] = files.byPath.try_emplace(path);
    if (!isNew) return entry->second.get();
    // Files::Exists() is false for pipes and devices. HarfBuzz would read them for ever, and downloaded content may
    // name any path.
    hb_font_t* const font = Files::Exists(path) ? FontIn(hb_blob_create_from_file(path.c_str())) : nullptr;
    if (font) entry->second.reset(new FontFile(font, files.library));
    else LogError("{} cannot be opened as a font", path);
    return entry->second.get();
}

bool FontFile::IsFont(std::string_view bytes) {
    hb_font_t* font = FontIn(hb_blob_create(bytes.data(), bytes.size(), HB_MEMORY_MODE_READONLY, nullptr, nullptr));
    const bool found = font != nullptr;
    hb_font_destroy(font);
    return found;
}

FontFile::FontFile(hb_font_t* font, FT_Library library)
    : m_font(font), m_unitsPerSize(hb_face_get_upem(hb_font_get_face(font))), m_library(library) {}

FontFile::~FontFile() {
    if (m_face) FT_Done_Face(m_face);
    hb_font_destroy(m_font);
}

bool FontFile::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(m_font, character, &glyph);
}

float FontFile::Advance(char32_t character) const {
    hb_codepoint_t glyph = 0;
    hb_font_get_nominal_glyph(m_font, character, &glyph);
    return hb_font_get_glyph_h_advance(m_font, glyph) / m_unitsPerSize;
}

void FontFile::Draw(std::uint32_t glyph, float size, float thicken, float outline, GlyphPicture& picture) {
    picture.width = picture.height = 0;
    Edge& edge = Shared<Edge>();
    const bool isBox = glyph == 0;
    if (isBox) {
        edge.TraceBox(Vector2(0.14f, 0.04f) * size, Vector2(boxAdvance - 0.14f, 0.66f) * size);
        thicken = 0.04f * size;
    } else {
        if (!LoadGlyph(glyph, size)) return;
        edge.Trace(m_face->glyph->outline);
    }
    const float reach = thicken + outline + 1;
    // Make the picture larger than the glyph with its outline, so that empty pixels separate the glyph from its
    // neighbours in the atlas.
    edge.Frame(picture, reach + 0.5f);
    if (picture.width == 0) return;
    if (!isBox) Fill(m_library, m_face->glyph->outline, picture);

    const std::vector<float>& distances = edge.Distances(picture, reach);
    picture.outline.resize(picture.face.size());
    for (std::size_t i = 0; i < distances.size(); ++i) {
        const float distance = std::sqrt(distances[i]);
        picture.outline[i] = Grown(picture.face[i], distance, thicken + outline);
        picture.face[i] = Grown(picture.face[i], distance, thicken);
    }
}

bool FontFile::LoadGlyph(std::uint32_t glyph, float size) {
    if (!m_face) {
        hb_blob_t* blob = hb_face_reference_blob(hb_font_get_face(m_font));
        unsigned length = 0;
        const auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(blob, &length));
        hb_blob_destroy(blob); // releases only this reference: m_font still holds the data
        if (FT_New_Memory_Face(m_library, bytes, length, 0, &m_face) != 0) return false;
    }
    return FT_Set_Char_Size(m_face, 0, RoundToInt(size * 64), 72, 72) == 0 &&
           FT_Load_Glyph(m_face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0;
}

}
