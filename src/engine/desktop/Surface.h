#pragma once

#include <epoxy/gl.h>

namespace engine {

/// What a camera draws to: first the world, with hard edges and a depth; then the picture, with smooth edges and the
/// interface on top. The window takes the place of the picture where there is one.
class Surface {
 public:
  Surface() = default;
  ~Surface() { Release(); }
  Surface(const Surface&) = delete;
  Surface& operator=(const Surface&) = delete;

  void Resize(int width, int height);
  int Width() const { return _width; }
  int Height() const { return _height; }

  void UseWorld() const;
  /// Copies the world of another surface of the same size, with its depth, and is in use afterwards.
  void TakeWorldOf(const Surface& other) const;
  GLuint WorldTexture() const { return _world; }
  /// Made when it is first asked for.
  GLuint PictureTexture();
  GLuint PictureFrame();

 private:
  void Release();

  int _width = 0, _height = 0;
  GLuint _world = 0, _worldFrame = 0, _depth = 0;
  GLuint _picture = 0, _pictureFrame = 0;
};

/// A texture without further sizes, clamped at its edges.
GLuint MakeTexture(GLenum format, int width, int height, GLenum filter);
/// A frame buffer that draws to a texture.
GLuint MakeFrame(GLuint texture, GLuint depth = 0);

}  // namespace engine
