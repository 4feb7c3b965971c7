#include "engine/files/Encoding.h"

#include <gtest/gtest.h>

TEST(Encoding, LongTextsLoseOnlyTheCharactersThatTheEncodingLacks) {
  const std::string part(20'000, 'x');
  EXPECT_TRUE(Engine::Encode("€" + part + "€é€" + part + "€", "ISO-8859-1") == part + "\xE9" + part);
  EXPECT_TRUE(Engine::Decode("\xFF" + part + "\xFF" + part + "\xE2\x82", "UTF-8") == part + part);
}
