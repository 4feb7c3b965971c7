#pragma once

#include <ranges>
#include <string>

namespace Quib::Client {

// Generates random texts. Not for secrets, since the next ones can be predicted.
struct StringGenerator {
  static constexpr std::string_view AllowedChars =
      "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz#@$^*()";

  static std::string GenerateRandomString(int32_t maxSize);  // exactly this length
  // Returns `count` texts, each generated when it is read.
  static auto RandomStrings(std::string allowedChars, int32_t minLength, int32_t maxLength, int32_t count) {
    return std::views::iota(0, count) |
           std::views::transform([=](int32_t) { return RandomString(allowedChars, minLength, maxLength); });
  }

 private:
  static std::string RandomString(std::string_view allowedChars, int32_t minLength, int32_t maxLength);
};

}  // namespace Quib::Client
