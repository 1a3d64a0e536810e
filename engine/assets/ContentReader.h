// ContentReader: takes the stored fields of one of our own files and follows its references to other assets. Each mistake
// is one line in the log with file, line and place, and what was expected there; reading goes on behind it.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/AssetKinds.h"
#include "engine/core/FieldReader.h"

namespace engine {

class ContentReader : public FieldReader {
public:
    explicit ContentReader(const AssetFile& file) : file(file) {}

protected:
    void Report(std::string message) override;
    void UnknownField(std::string_view name, const RecordType& type) override;
    void ReadReference(void* field, const ValueType& type, const Json& json) override;
    virtual void ReadObjectReference(void* field, const ValueType& type, const Json& json);

private:
    const AssetFile& file;
};

// All texts in there that may be paths of assets.
void CollectPaths(const Json& json, std::vector<std::string>& paths);

}  // namespace engine
