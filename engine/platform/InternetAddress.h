// Addresses of the internet: as texts, "192.0.2.33" or "64:ff9b::c000:221", and as their 4 or 16 bytes. Any thread.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

// Empty when the text is no address.
std::vector<uint8_t> ParseAddress(const std::string& text);
// In its shortest form. Empty for any other number of bytes.
std::string AddressText(std::span<const uint8_t> bytes);

// All addresses of a host, in the order of the system's resolver; empty when it finds none. This can take long.
std::vector<std::string> FindAddresses(const std::string& host);

}  // namespace engine
