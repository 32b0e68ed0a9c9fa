/*
 * Builds OpenGL programs from source text and makes them current together with their uniforms.
 * load() shares one shader per pair of files, and init() stores the sources so that a program can
 * be rebuilt. Programs belong to a surface: use() compares generations and builds again after a
 * change, and answers false when there is no program, so that the caller can take another shader.
 */
#include "engine/draw/Shader.h"

#include "engine/base/Log.h"
#include "engine/draw/Surface.h"
#include "engine/file/Files.h"

#include <GLES2/gl2.h>

namespace engine {

namespace {

// Other sources have to keep these names: build() binds the attributes by name and use() looks up
// u_matrix. The varyings must match too where only one half is replaced.
constexpr const char* standardSources[] = {R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
varying vec2 v_texCoord;
varying vec4 v_color;
void main()
{
    gl_Position = u_matrix * a_position;
    v_texCoord = a_texCoord;
    v_color = a_color;
}
)", R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying vec2 v_texCoord;
varying vec4 v_color;
void main()
{
    gl_FragColor = v_color * texture2D(u_texture, v_texCoord);
}
)"};

/// By the full paths of both files, as long as they are in use.
std::map<std::pair<std::string, std::string>, Shader*> loaded;

}

Shader* Shader::load(const std::string& vertexFile, const std::string& fragmentFile)
{
    std::pair<std::string, std::string> paths;
    for (const auto& [file, path] : {std::pair(&vertexFile, &paths.first), std::pair(&fragmentFile, &paths.second)}) {
        *path = files().find(*file);
        // An empty name is no error; it asks for the standard source.
        if (path->empty() && !file->empty()) {
            files().noteMissing(*file);
            return nullptr;
        }
    }
    const auto known = loaded.find(paths);
    if (known != loaded.end())
        return known->second;
    Shader* shader = make<Shader>(files().read(vertexFile), files().read(fragmentFile));
    // The map doesn't keep the shader; the destructor takes the entry out. A failed build isn't
    // remembered, so the next load tries again.
    if (shader)
        loaded[paths] = shader;
    return shader;
}

bool Shader::init(const std::string& vertexSource, const std::string& fragmentSource)
{
    sources[0] = vertexSource.empty() ? standardSources[0] : vertexSource;
    sources[1] = fragmentSource.empty() ? standardSources[1] : fragmentSource;
    // Without a surface init succeeds and leaves the building, with any errors, to use().
    return !Surface::current() || build();
}

Shader::~Shader()
{
    std::erase_if(loaded, [this](const auto& entry) { return entry.second == this; });
    // After a change of surface this number may name another program.
    if (program && generation == Surface::generation())
        glDeleteProgram(program);
}

bool Shader::build()
{
    // Noted before the outcome is known: a source that fails is not built again at each use() on
    // the same surface.
    generation = Surface::generation();
    program = glCreateProgram();
    for (const int part : {0, 1}) {
        const unsigned shader = glCreateShader(part == 0 ? GL_VERTEX_SHADER : GL_FRAGMENT_SHADER);
        const char* source = sources[part].c_str();
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
        // Only marks the shader; it lives on while it is attached to the program.
        glDeleteShader(shader);
    }
    // Attribute places take effect at linking, so they must be bound before it.
    glBindAttribLocation(program, position, "a_position");
    glBindAttribLocation(program, color, "a_color");
    glBindAttribLocation(program, textureCoordinates, "a_texCoord");
    glLinkProgram(program);
    int linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    // Compiling isn't checked by itself: a part that failed makes the link fail too.
    if (linked)
        return true;
    char reason[1024] = "";
    glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
    logError("A shader cannot be built: %s", reason);
    glDeleteProgram(program);
    program = 0;
    return false;
}

bool Shader::use(const float matrix[16])
{
    if (generation != Surface::generation())
        build();
    if (!program)
        return false;
    // Has to come first, since glUniform calls go to the current program.
    glUseProgram(program);
    glUniformMatrix4fv(glGetUniformLocation(program, "u_matrix"), 1, false, matrix);
    for (const auto& [name, value] : uniforms) {
        // A name the program doesn't use gives -1, which OpenGL ignores.
        const int place = glGetUniformLocation(program, name.c_str());
        if (const int* number = std::get_if<int>(&value))
            glUniform1i(place, *number);
        else if (const float* fraction = std::get_if<float>(&value))
            glUniform1f(place, *fraction);
        else
            glUniform2f(place, std::get<Vec2>(value).x, std::get<Vec2>(value).y);
    }
    return true;
}

}
