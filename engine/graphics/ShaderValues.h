// What shaders read: values and keywords, set by name or by id.
//
// A material has values of its own; ShaderValues::Global() holds those for all. A shader takes a value from the
// material, else from the global ones, else its own default.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Texture;

// A name as a number, the same for the life of the process. Any thread.
class PropertyId {
public:
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}
    explicit PropertyId(int number) : number(number) {}

    int Number() const { return number; }
    const std::string& Name() const;
    bool operator==(const PropertyId&) const = default;

private:
    int number;
};

class ShaderValues {
public:
    static ShaderValues& Global();

    void SetFloat(PropertyId id, float value);
    void SetVector(PropertyId id, const Vector4& value);
    void SetColor(PropertyId id, const Color& value);
    void SetMatrix(PropertyId id, const Matrix& value);
    void SetTexture(PropertyId id, std::shared_ptr<Texture> value);  // none: as if it had never been set

    // A value that is not set here reads as 0 or none.
    float GetFloat(PropertyId id) const;
    Vector4 GetVector(PropertyId id) const;
    Color GetColor(PropertyId id) const;
    Matrix GetMatrix(PropertyId id) const;
    std::shared_ptr<Texture> GetTexture(PropertyId id) const;
    bool Has(PropertyId id) const { return Find(id) != nullptr; }
    void Remove(PropertyId id);

    // A shader is drawn with a keyword when the material or the global values have it.
    void SetKeyword(PropertyId keyword, bool on);
    bool HasKeyword(PropertyId keyword) const;

private:
    friend class Program;
    struct Value {
        int id;
        Matrix number{0};  // a float, vector or colour fills the first column
        std::shared_ptr<Texture> texture;
    };
    const Value* Find(PropertyId id) const;
    Value& Make(PropertyId id);

    std::vector<Value> values;  // by id
    std::vector<int> keywords;  // by id
};

}  // namespace engine
