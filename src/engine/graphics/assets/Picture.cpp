#include "engine/graphics/assets/Picture.h"
#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <fmt/format.h>
#include <jerror.h> // must come after jpeglib.h
#include <jpeglib.h>
#include <png.h>
#include <stdexcept>

namespace engine {
namespace {

bool SizeFits(unsigned width, unsigned height) {
    return width > 0 && height > 0 && width <= Picture::largestSide && height <= Picture::largestSide;
}

Failure WrongSize(unsigned width, unsigned height) {
    return Failure(fmt::format("a picture of {} x {} pixels; a side has 1 to {}", width, height, Picture::largestSide));
}

// Returns the distance in bytes from one row to the next. It is negative, because a PNG begins with the top row and a
// Picture with the bottom row.
int PngStride(int width) { return -width * int(sizeof(Colour32)); }

Result<Picture> DecodePng(std::string_view bytes) {
    png_image file{.version = PNG_IMAGE_VERSION};
    const auto broken = [&] { return Failure(fmt::format("broken PNG: {}", file.message)); };
    if (!png_image_begin_read_from_memory(&file, bytes.data(), bytes.size())) return broken();
    if (!SizeFits(file.width, file.height)) {
        png_image_free(&file);
        return WrongSize(file.width, file.height);
    }
    file.format = PNG_FORMAT_RGBA;
    file.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    Picture picture = Picture::Filled(file.width, file.height);
    if (!png_image_finish_read(&file, nullptr, picture.pixels.data(), PngStride(picture.width), nullptr))
        return broken();
    return picture;
}

// libjpeg reports errors by longjmp, which skips destructors. So all objects with a destructor are members here, not
// locals of Read().
class JpegReader {
public:
    JpegReader() {
        m_file.err = jpeg_std_error(&m_errors);
        m_file.client_data = this;
        m_errors.error_exit = &GiveUp;
        m_errors.emit_message = [](j_common_ptr file, int level) {
            if (level < 0 && file->err->msg_code != JWRN_EXTRANEOUS_DATA) GiveUp(file);
        };
    }
    ~JpegReader() { jpeg_destroy_decompress(&m_file); }

    Result<Picture> Read(std::string_view bytes) {
        if (setjmp(m_escape)) return Failure(fmt::format("broken JPEG: {}", m_message));
        jpeg_create_decompress(&m_file);
        jpeg_mem_src(&m_file, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
        jpeg_read_header(&m_file, TRUE);
        if (!SizeFits(m_file.image_width, m_file.image_height))
            return WrongSize(m_file.image_width, m_file.image_height);
        m_file.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&m_file);
        m_picture = Picture::Filled(m_file.output_width, m_file.output_height);
        for (int y = m_picture.height - 1; y >= 0; --y) {
            JSAMPROW row = &m_picture.At(0, y).r;
            jpeg_read_scanlines(&m_file, &row, 1);
        }
        return std::move(m_picture);
    }

private:
    [[noreturn]] static void GiveUp(j_common_ptr file) {
        auto& reader = *static_cast<JpegReader*>(file->client_data);
        file->err->format_message(file, reader.m_message);
        std::longjmp(reader.m_escape, 1);
    }

    jpeg_decompress_struct m_file{};
    jpeg_error_mgr m_errors{};
    std::jmp_buf m_escape;
    char m_message[JMSG_LENGTH_MAX] = {};
    Picture m_picture;
};

}

Picture Picture::Filled(int width, int height, Colour32 colour) {
    return {width, height, std::vector(std::size_t(width) * height, colour)};
}

bool Picture::IsOpaque() const {
    return std::ranges::all_of(pixels, [](Colour32 pixel) { return pixel.a == 255; });
}

Result<Picture> Picture::Decode(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG")) return DecodePng(bytes);
    if (bytes.starts_with("\xFF\xD8")) return JpegReader().Read(bytes);
    return Failure("neither a PNG nor a JPEG picture");
}

std::string Picture::ToPng() const {
    png_image file{.version = PNG_IMAGE_VERSION,
                   .width = unsigned(width),
                   .height = unsigned(height),
                   .format = PNG_FORMAT_RGBA,
                   .flags = PNG_IMAGE_FLAG_FAST};
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(file);
    std::string bytes(size, '\0');
    if (pixels.empty() ||
        !png_image_write_to_memory(&file, bytes.data(), &size, 0, pixels.data(), PngStride(width), nullptr))
        throw std::invalid_argument(fmt::format("no PNG can be made of {} x {} pixels", width, height));
    return bytes.substr(0, size);
}

}
