#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <map>
#include <string>
#include <variant>

namespace engine {

/// A shader program from a pair of source files, for single nodes. It receives the attributes `a_position`,
/// `a_texCoord` and `a_color`, the matrix `u_matrix` and the picture `u_texture`. Colours, the picture's
/// too, come multiplied by their opacity and must leave so.
class Shader : public Object {
public:
    /// Built once for a pair of files and shared; null when one is missing or doesn't compile. An empty name
    /// stands for the standard one, which passes `v_texCoord` and `v_color` on.
    static Shader* load(const std::string& vertexFile, const std::string& fragmentFile);

    void setUniform(const std::string& name, int value) { uniforms[name] = value; }
    void setUniform(const std::string& name, float value) { uniforms[name] = value; }
    void setUniform(const std::string& name, float x, float y) { uniforms[name] = Vec2{x, y}; }

    /// From the sources themselves; an empty one stands for the standard one.
    bool init(const std::string& vertexSource, const std::string& fragmentSource);
    // For the renderer
    static constexpr unsigned position = 0, color = 1, textureCoordinates = 2;  ///< where the attributes lie
    bool use(const float matrix[16]);           ///< makes it the running program; false when it cannot be built

protected:
    ~Shader() override;

private:
    bool build();

    std::string sources[2];
    std::map<std::string, std::variant<int, float, Vec2>> uniforms;
    unsigned program = 0;                       ///< 0 when it could not be built
    int generation = 0;                         ///< of the surface that `program` belongs to
};

}
