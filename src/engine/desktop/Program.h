#pragma once

#include <epoxy/gl.h>

#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

/// A vertex and a fragment shader, linked. Their sources are passed without the `#version` line.
class Program {
 public:
  Program(std::string_view vertexShader, std::string_view fragmentShader, std::string_view defines = {});
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  void Use() const { glUseProgram(_id); }
  /// Sets a uniform of the program in use: call `Use` first.
  void Set(const char* name, const mat4& value) const;
  void Set(const char* name, const vec4& value) const;
  void Set(const char* name, const vec3& value) const;
  void Set(const char* name, const vec2& value) const;
  void Set(const char* name, float value) const;
  void Set(const char* name, int value) const;

 private:
  GLint Place(const char* name) const { return glGetUniformLocation(_id, name); }

  GLuint _id;
};

/// Draws one triangle that covers the whole target; `kFullScreenShader` gives `place`, 0 to 1 from the lower left.
void DrawFullScreen();
extern const std::string_view kFullScreenShader;

}  // namespace engine
