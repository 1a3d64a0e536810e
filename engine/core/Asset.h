// Asset: content that is read once and shared by all who hold it.
//
// Whoever uses an asset keeps a std::shared_ptr to it. While anybody does, each read of its path gives the
// same object, so assets may be compared by identity.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

class Asset {
public:
    Asset();
    virtual ~Asset() = default;
    Asset(const Asset&) = delete;
    Asset& operator=(const Asset&) = delete;

    std::string name;  // at first the file's name without folder and ending

    // The path by which it was read, empty for one made at run time.
    const std::string& Path() const { return path; }
    // Never 0, never used again.
    int Id() const { return id; }
    // For log lines: "Texture", "Template", the class of a configuration.
    virtual std::string KindName() const = 0;

    // Another view of the same content: a picture as sprite. None when there is no such view.
    virtual std::shared_ptr<Asset> View(const std::type_info&) { return nullptr; }
    // Runs once on the main thread when a file has filled the stored fields.
    virtual void OnRead() {}

private:
    friend class AssetReader;
    std::string path;
    int id;
};

// The asset as a T, or its view as one; none when it is neither.
template <class T>
std::shared_ptr<T> AssetAs(const std::shared_ptr<Asset>& asset) {
    if (!asset) return nullptr;
    if (auto same = std::dynamic_pointer_cast<T>(asset)) return same;
    return std::dynamic_pointer_cast<T>(asset->View(typeid(T)));
}

}  // namespace engine
