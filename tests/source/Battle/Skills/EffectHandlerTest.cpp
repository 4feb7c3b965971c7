#include <gtest/gtest.h>

#include "source/Battle/Skills/EffectHandler.h"

using Quib::Battle::EEffectKind;
using Quib::Battle::EffectHandler;

TEST(EffectHandlerTest, EveryEffectOfTheDataIsHandled) {
  for (EEffectKind kind : Engine::EnumValues<EEffectKind>()) {
    if (kind == EEffectKind::None || kind == EEffectKind::StatusEffectUnit) continue;
    const auto& operations = EffectHandler::Operations(kind);
    EXPECT_TRUE(bool(operations.Hit) != bool(operations.Handle)) << Engine::EnumName(kind);
    EXPECT_EQ(bool(operations.OnRemove),
              bool(operations.OnApply) && kind != EEffectKind::ChangeAbsoluteResistanceEffect)
        << Engine::EnumName(kind);
  }
  EXPECT_NE(EffectHandler::Operations(EEffectKind::DamageEffect).Hit,
            EffectHandler::Operations(EEffectKind::DamagePercentEffect).Hit);
}
