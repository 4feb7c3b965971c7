#include "client/Unused/StringGenerator.h"

#include "engine/core/Random.h"

namespace Quib::Client {

std::string StringGenerator::GenerateRandomString(int32_t maxSize) {
  return RandomString(AllowedChars, maxSize, maxSize);
}

std::string StringGenerator::RandomString(std::string_view allowedChars, int32_t minLength, int32_t maxLength) {
  std::string text(size_t(Engine::Random::Range(minLength, maxLength + 1)), ' ');
  for (char& c : text) c = allowedChars[size_t(Engine::Random::Range(0, int32_t(allowedChars.size())))];
  return text;
}

}  // namespace Quib::Client
