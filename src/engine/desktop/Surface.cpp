/*
 * Makes OpenGL textures and frame buffers, and keeps the two targets that a camera draws to.
 * `Resize` has to come first: it sets the size and makes the world texture with its depth. The
 * picture texture follows when it is first asked for, and a change of size deletes both. Making
 * them changes what is bound.
 */
#include "engine/desktop/Surface.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

// The content is undefined until something is drawn or sent. The texture stays bound.
GLuint MakeTexture(GLenum format, int width, int height, GLenum filter) {
  GLuint texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  const bool isFloat = format == GL_R16F;
  glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width, height, 0, isFloat ? GL_RED : GL_RGBA,
               isFloat ? GL_FLOAT : GL_UNSIGNED_BYTE, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, static_cast<GLint>(filter));
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, static_cast<GLint>(filter));
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return texture;
}

// The new frame buffer stays bound. A `depth` of 0 leaves it without a depth buffer.
GLuint MakeFrame(GLuint texture, GLuint depth) {
  GLuint frame = 0;
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  if (depth) glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    throw std::runtime_error("This display can't draw into a texture");
  }
  return frame;
}

void Surface::Resize(int width, int height) {
  width = std::max(width, 1);
  height = std::max(height, 1);
  if (width == _width && height == _height) return;
  // Comes before the new size is stored, since `Release` reads the width to tell whether there is
  // something to delete, and then sets it to 0.
  Release();
  _width = width;
  _height = height;
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
  _world = MakeTexture(GL_RGBA8, width, height, GL_NEAREST);
  _worldFrame = MakeFrame(_world, _depth);
}

GLuint Surface::PictureFrame() {
  if (!_pictureFrame) {
    _picture = MakeTexture(GL_RGBA8, _width, _height, GL_LINEAR);
    _pictureFrame = MakeFrame(_picture);
  }
  return _pictureFrame;
}

GLuint Surface::PictureTexture() {
  PictureFrame();
  return _picture;
}

void Surface::UseWorld() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _worldFrame);
  glViewport(0, 0, _width, _height);
}

void Surface::TakeWorldOf(const Surface& other) const {
  UseWorld();
  // `UseWorld` has bound this surface for reading too, so reading is turned to the other one and
  // put back afterwards. Copying depth requires GL_NEAREST and equal depth formats.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, other._worldFrame);
  glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT,
                    GL_NEAREST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _worldFrame);
}

void Surface::Release() {
  if (!_width) return;
  const GLuint frames[] = {_worldFrame, _pictureFrame}, textures[] = {_world, _picture};
  // The picture may not have been made yet; OpenGL ignores names that are 0.
  glDeleteFramebuffers(2, frames);
  glDeleteTextures(2, textures);
  glDeleteRenderbuffers(1, &_depth);
  _width = _height = 0;
  _picture = _pictureFrame = 0;
}

}  // namespace engine
