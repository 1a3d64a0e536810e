/*
 * Holds the settings as one JSON object, read from the file at first use and written back as a
 * whole. Each change raises a counter, and Write notes which count the file has reached; a
 * difference means that a save is due. Save writes on the calling thread, while SaveSoon gives a
 * copy of the text to a worker. The lock keeps the file and savedChanges in step; `stored` belongs
 * to the main thread.
 */
#include "engine/platform/Preferences.h"

#include <atomic>
#include <filesystem>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/platform/Workers.h"

namespace engine {

namespace {

struct Stored {
    nlohmann::json values;  // an object of numbers and texts, or null before the file is read
    int changes = 0;
    double changeTime = 0;  // of the first one that is not saved
};
Stored stored;

std::mutex fileLock;
std::atomic<int> savedChanges = 0;  // those that the file has
bool isSavingBeside = false;

bool IsChanged() {
    return stored.changes > savedChanges;
}

std::string File() {
    return Application::PersistentFolder() + "/preferences.json";
}

nlohmann::json& Values() {
    if (!stored.values.is_null()) return stored.values;
    // No longer null from here on, so a missing or broken file is not looked for again at each
    // call.
    stored.values = nlohmann::json::object();
    const std::string file = File(), aside = file + ".broken";
    std::error_code error;
    if (!std::filesystem::exists(file, error)) return stored.values;
    std::string text;
    if (ReadFile(file, text)) {
        auto read = nlohmann::json::parse(text, nullptr, false);
        // Valid JSON of another kind, such as an array, counts as broken too.
        if (read.is_object()) return stored.values = std::move(read);
    }
    std::filesystem::rename(file, aside, error);  // or the next save would be the end of it
    Log::Error("{}: can't be read; it is now {}, and the preferences start anew", file, aside);
    return stored.values;
}

const nlohmann::json* Find(std::string_view key) {
    auto& values = Values();
    auto found = values.find(std::string(key));
    return found == values.end() ? nullptr : &*found;
}

void NoteChange() {
    // Asked before the count goes up, or it would always be true. Only the first unsaved change
    // sets the time, so steady changes can't put off the save: after changes at 10.0 and 10.8 it
    // is due at 11.0.
    if (!IsChanged()) stored.changeTime = Time::RealNow();
    stored.changes++;
}

template <class T>
void Set(std::string_view key, const T& value) {
    Values()[std::string(key)] = value;
    NoteChange();
}

std::string ToText() {
    return Values().dump(4, ' ', false, nlohmann::json::error_handler_t::replace);  // broken UTF-8 costs only itself
}

// Any thread.
bool Write(const std::string& file, const std::string& text, int changes) {
    std::lock_guard guard(fileLock);
    // If Save has written change 5 while a worker still waits with the text of change 3, the older
    // text must not replace it.
    if (savedChanges >= changes) return true;  // a later one was quicker
    if (!WriteFile(file, text)) return false;
    savedChanges = changes;
    return true;
}

void WaitLonger() {
    // SaveSoon adds its usual second: after a failure at 100 this is 130, and the next try comes
    // at 131. Save itself doesn't wait.
    stored.changeTime = Time::RealNow() + 30;  // the disk may be full
}

}  // namespace

int Preferences::GetInt(std::string_view key, int otherwise) {
    auto* value = Find(key);
    return value && value->is_number_integer() ? value->get<int>() : otherwise;
}
float Preferences::GetFloat(std::string_view key, float otherwise) {
    auto* value = Find(key);
    return value && value->is_number_float() ? value->get<float>() : otherwise;
}
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    auto* value = Find(key);
    return value && value->is_string() ? value->get<std::string>() : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int value) {
    Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value) {
    Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value) {
    Set(key, value);
}

bool Preferences::Has(std::string_view key) {
    return Find(key) != nullptr;
}
void Preferences::Delete(std::string_view key) {
    if (Values().erase(std::string(key)) > 0) NoteChange();
}
void Preferences::DeleteAll() {
    // Not null, or Values would read the old file again.
    stored.values = nlohmann::json::object();
    NoteChange();
}

void Preferences::Save() {
    if (IsChanged() && !Write(File(), ToText(), stored.changes)) WaitLonger();
}

// Beside the frames: a slow disk would hold them up.
void Preferences::SaveSoon() {
    if (!IsChanged() || isSavingBeside || Time::RealNow() - stored.changeTime < 1) return;
    isSavingBeside = true;
    auto isWritten = std::make_shared<bool>(false);
    // Text and count are captured together on the main thread: the worker must not touch `stored`,
    // and the count has to fit this very text.
    Workers::Run([=, file = File(), text = ToText(), changes = stored.changes] { *isWritten = Write(file, text, changes); },
                 [=] {
                     isSavingBeside = false;
                     if (!*isWritten) WaitLonger();
                 });
}

void Preferences::Reload() {
    std::lock_guard guard(fileLock);
    stored = {};
    savedChanges = 0;
    isSavingBeside = false;
}

}  // namespace engine
