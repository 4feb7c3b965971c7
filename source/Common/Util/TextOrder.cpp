#include "source/Common/Util/TextOrder.h"

#include <unicode/ucol.h>

#include <memory>

#include "engine/core/Text.h"

namespace Quib {

std::string TextOrder::KeyOf(std::string_view text) {
  UErrorCode status = U_ZERO_ERROR;
  static const std::unique_ptr<UCollator, void (*)(UCollator*)> collator(ucol_open("", &status), &ucol_close);
  if (!collator) return std::string(text);
  const std::u16string letters = Engine::ToUtf16(text);
  auto write = [&](std::string& key) {
    return size_t(ucol_getSortKey(collator.get(), letters.data(), int32_t(letters.size()),
                                  reinterpret_cast<uint8_t*>(key.data()), int32_t(key.size())));
  };
  std::string key(letters.size() * 4 + 8, '\0');
  const size_t size = write(key);
  const bool isWhole = size <= key.size();
  key.resize(size);
  if (!isWhole) write(key);
  return key;
}

}  // namespace Quib
