#pragma once

#include <epoxy/gl.h>

namespace engine {

/// What a camera draws to. The world texture, with hard edges and a depth buffer, comes first; it is copied to the
/// picture texture, with smooth edges and the interface on top. Cameras that draw to the window use that in place of
/// the picture texture.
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
  /// Copies the colours and the depth of the world from a surface of the same size. This one stays bound for drawing.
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

/// A texture without mipmaps, clamped at its edges.
GLuint MakeTexture(GLenum format, int width, int height, GLenum filter);
/// A frame buffer that draws to a texture.
GLuint MakeFrame(GLuint texture, GLuint depth = 0);

}  // namespace engine
