#include "source/Features/Store/Hub/Unused/ShopScrollableBinding.h"

namespace Quib {

DESCRIBE(ShopScrollableBinding, PooledScrollableBindingBase);

void ShopScrollableBinding::SetValue(const Engine::Any& value) {
  const auto* data = value.As<ShopScrollableBindingData>();
  if (!data) return PooledScrollableBinding::SetValue(value);
  if (_strategy) _strategy->SetCanResetScrollRect(data->CanResetScrollRect);
  PooledScrollableBinding::SetValue(data->StoreCardsList);
}

}  // namespace Quib
