/*
 * Builds shader programs from source text, sets their uniforms and draws passes over the full
 * screen. The constructor compiles both shaders with the same defines, links them and throws if a
 * step fails, so a `Program` that exists can be used. `DrawFullScreen` expects a program in use
 * whose vertex shader is `kFullScreenShader`.
 */
#include "engine/desktop/Program.h"

#include <fmt/format.h>

#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

namespace engine {

namespace {

// GLSL wants the version before all else, and the defines must precede the text whose `#if`s they
// steer. This is how one text gives several variants.
GLuint Compile(GLenum kind, std::string_view defines, std::string_view text) {
  const std::string source = fmt::format("#version 330 core\n{}\n{}", defines, text);
  const char* start = source.c_str();
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint isFine = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
  if (isFine) return shader;
  std::string problem(2000, '\0');
  GLsizei length = 0;
  glGetShaderInfoLog(shader, static_cast<GLsizei>(problem.size()), &length, problem.data());
  // Cuts the text down to what the driver wrote.
  problem.resize(length);
  throw std::runtime_error("A shader can't be compiled: " + problem);
}

}  // namespace

Program::Program(std::string_view vertexShader, std::string_view fragmentShader, std::string_view defines)
    : _id(glCreateProgram()) {
  const GLuint shaders[] = {Compile(GL_VERTEX_SHADER, defines, vertexShader),
                            Compile(GL_FRAGMENT_SHADER, defines, fragmentShader)};
  for (const GLuint shader : shaders) glAttachShader(_id, shader);
  glLinkProgram(_id);
  for (const GLuint shader : shaders) {
    glDetachShader(_id, shader);  // else the shader would live as long as the program
    glDeleteShader(shader);
  }
  GLint isFine = 0;
  glGetProgramiv(_id, GL_LINK_STATUS, &isFine);
  if (!isFine) throw std::runtime_error("A shader program can't be linked");
}

Program::~Program() { glDeleteProgram(_id); }

// An unknown name has the place -1, which OpenGL ignores silently. Variants may therefore lack a
// uniform, but a misspelt name isn't reported either. The matrix isn't transposed, as GLM stores
// columns like OpenGL.
void Program::Set(const char* name, const mat4& value) const {
  glUniformMatrix4fv(Place(name), 1, GL_FALSE, glm::value_ptr(value));
}
void Program::Set(const char* name, const vec4& value) const { glUniform4fv(Place(name), 1, glm::value_ptr(value)); }
void Program::Set(const char* name, const vec3& value) const { glUniform3fv(Place(name), 1, glm::value_ptr(value)); }
void Program::Set(const char* name, const vec2& value) const { glUniform2fv(Place(name), 1, glm::value_ptr(value)); }
void Program::Set(const char* name, float value) const { glUniform1f(Place(name), value); }
void Program::Set(const char* name, int value) const { glUniform1i(Place(name), value); }

// Makes the corners from their numbers alone: `place` is (0, 0), (2, 0) and (0, 2), so the
// positions are (-1, -1), (3, -1) and (-1, 3). The screen is the part of this triangle where
// `place` stays within 0 to 1.
const std::string_view kFullScreenShader = R"(
out vec2 place;
void main() {
  place = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
  gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
})";

void DrawFullScreen() {
  glDisable(GL_CULL_FACE);
  // The core profile draws nothing without a vertex array, even if no attribute is read. Deleting
  // it leaves none bound, so whoever draws next must bind its own. Culling stays off, too.
  GLuint nothing = 0;
  glGenVertexArrays(1, &nothing);
  glBindVertexArray(nothing);
  glDrawArrays(GL_TRIANGLES, 0, 3);
  glDeleteVertexArrays(1, &nothing);
}

}  // namespace engine
