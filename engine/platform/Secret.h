// Secrets in files: encrypted with a key that was made for this installation and that only the user can read.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// As printable text, another one each time. None and a log line when there is no key and none can be stored.
std::optional<std::string> ProtectSecret(std::string_view secret);
// None when the text was changed, or protected by another installation.
std::optional<std::string> UnprotectSecret(std::string_view text);

}  // namespace engine
