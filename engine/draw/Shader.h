#pragma once

#include "engine/base/Object.h"

#include <string>

namespace engine {

/// A shader program from a pair of source files, for single nodes. It receives the attributes `a_position`,
/// `a_texCoord` and `a_color`, the matrix `u_matrix` and the picture `u_texture`.
class Shader : public Object {
public:
    /// Built once for a pair of files and shared; null when one is missing or doesn't compile.
    static Shader* load(const std::string& vertexFile, const std::string& fragmentFile);

    void setUniform(const std::string& name, int value);
    void setUniform(const std::string& name, float value);
    void setUniform(const std::string& name, float x, float y);
};

}
