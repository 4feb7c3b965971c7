/*
 * Checks normalization, validation and hashing of email addresses and other texts.
 */
#include "sdk/ads/Unused/StringUtils.h"

#include <gtest/gtest.h>

#include "engine/Application.h"

using Kestrix::Ads::StringUtils;

TEST(AdsStringUtilsTest, EmailAddressesAreNormalizedAndValidated) {
  Engine::Application app{{}};
  app.Start();
  // Case is always folded, but dots and "+promo" are dropped only for gmail.com. Validity is
  // judged on the text as written, so the leading space fails.
  const struct {
    const char *Written, *Same;
    bool IsValid;
  } cases[] = {{"First.Last+promo@gmail.com", "firstlast@gmail.com", false},
               {"First.Last@gmail.com", "firstlast@gmail.com", true},
               {" Ann.Lee@Mail.Example.org", "ann.lee@mail.example.org", false},
               {"a@10.0.0.255", "a@10.0.0.255", true},
               {"ann@mail.museum", "ann@mail.museum", false},
               {"", "", false}};
  for (const auto& c : cases) {
    EXPECT_EQ(StringUtils::FormatEmailAddress(c.Written), c.Same);
    EXPECT_EQ(StringUtils::IsValidEmailAddress(c.Written), c.IsValid) << c.Written;
  }
  // A very long text must simply be rejected, without exhausting the stack.
  EXPECT_FALSE(StringUtils::IsValidEmailAddress(std::string(1'000'000, 'a')));
  EXPECT_EQ(StringUtils::HashWithSHA1("abc"), "A9993E364706816ABA3E25717850C26C9CD0D89D");
}
