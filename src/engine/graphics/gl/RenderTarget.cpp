#include "engine/graphics/gl/RenderTarget.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include <GLES3/gl3.h>
#include <algorithm>

namespace engine {

void RenderTarget::Select(glm::ivec2 size, bool smooth) {
    if (!m_framebuffer) Create(smooth);
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    if (size == m_size) return;
    m_size = size;
    Resize(smooth);
    if (Device::developmentBuild() && glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        LogError("A render target of {} x {} is not complete", size.x, size.y);
}

void RenderTarget::Create(bool smooth) {
    glGenFramebuffers(1, &m_framebuffer);
    glGenRenderbuffers(1, &m_depth);
    if (smooth) glGenRenderbuffers(1, &m_colour);
    else glGenTextures(1, &m_colour);
}

void RenderTarget::Resize(bool smooth) {
    GLint samples = 0;
    if (smooth) glGetIntegerv(GL_MAX_SAMPLES, &samples);
    samples = std::min(samples, 4); // some drivers have fewer, although OpenGL ES 3.0 requires 4
    const auto attach = [&](GLuint buffer, GLenum format, GLenum attachment) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, m_size.x, m_size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    };
    attach(m_depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    if (smooth) return attach(m_colour, GL_RGBA8, GL_COLOR_ATTACHMENT0);

    glBindTexture(GL_TEXTURE_2D, m_colour);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, m_size.x, m_size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_colour, 0);
}

void RenderTarget::CopyToSelected(glm::ivec2 size) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_framebuffer);
    glBlitFramebuffer(0, 0, m_size.x, m_size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT,
                      size == m_size ? GL_NEAREST : GL_LINEAR);
}

void RenderTarget::ShowIn(int textureUnit) const {
    glActiveTexture(GL_TEXTURE0 + textureUnit);
    glBindTexture(GL_TEXTURE_2D, m_colour);
}

}
