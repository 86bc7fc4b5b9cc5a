#pragma once

#include <epoxy/gl.h>

#include "engine/base/Math.h"

namespace engine {

/// What a camera draws to: first the world with hard edges, then the picture with smooth ones and everything flat. Both
/// share one depth, so that what lies in the world can be hidden in both.
class Surface {
 public:
  Surface() = default;
  ~Surface() { Release(); }
  Surface(const Surface&) = delete;
  Surface& operator=(const Surface&) = delete;

  void Resize(int width, int height);
  int Width() const { return _width; }
  int Height() const { return _height; }

  void UseWorld() const { Use(_worldFrame); }
  void UsePicture() const { Use(_pictureFrame); }
  GLuint WorldTexture() const { return _world; }
  GLuint PictureTexture() const { return _picture; }
  GLuint PictureFrame() const { return _pictureFrame; }

 private:
  void Use(GLuint frame) const;
  void Release();

  int _width = 0, _height = 0;
  GLuint _world = 0, _picture = 0, _depth = 0;
  GLuint _worldFrame = 0, _pictureFrame = 0;
};

/// A texture without further sizes, clamped at its edges.
GLuint MakeTexture(GLenum format, int width, int height, GLenum filter);
/// A frame buffer that draws to a texture.
GLuint MakeFrame(GLuint texture, GLuint depth = 0);

}  // namespace engine
