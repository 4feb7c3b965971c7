#include "framework/Collections/Unused/LazyObject.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

using namespace Morvent;

TEST(LazyObject, TheValueIsCreatedOnceUntilItIsDisposed) {
  int made = 0;
  std::string disposed;
  LazyObject<int> lazy([&] { return made++; }, [&](int value) { disposed += std::to_string(value); });
  lazy.Dispose();
  EXPECT_FALSE(lazy.HasValue());
  EXPECT_EQ(lazy.Value(), 0);  // an empty value counts as created
  EXPECT_EQ(lazy.Value(), 0);
  lazy.Dispose();
  lazy.Dispose();
  EXPECT_EQ(lazy.Value(), 1);
  EXPECT_EQ(disposed, "0");
}

TEST(LazyObject, AFailedCreationIsRetried) {
  int attempts = 0;
  LazyObject<int> lazy([&] {
    if (++attempts < 3) throw Engine::InvalidOperationError("not yet");
    return attempts;
  });
  EXPECT_THROW(lazy.Value(), Engine::InvalidOperationError);
  EXPECT_FALSE(lazy.HasValue());
  EXPECT_THROW(lazy.Value(), Engine::InvalidOperationError);
  EXPECT_EQ(lazy.Value(), 3);
}

TEST(LazyObject, AFactoryThatReadsTheValueGetsAnEmptyOne) {
  LazyObject<int>* self = nullptr;
  int seen = -1;
  LazyObject<int> lazy([&] {
    seen = self->Value();
    return 5;
  });
  self = &lazy;
  EXPECT_EQ(lazy.Value(), 5);
  EXPECT_EQ(seen, 0);
}
