#include "source/Game/Catalogue/Models/GIResources.h"

#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

CurrencyBehaviour GICurrency::Behaviour() const {
  return ThriftEnumConversion::ToCurrencyBehaviour(Data().CurrencyBehaviour);
}
TokenBehaviour GIToken::Behaviour() const { return ThriftEnumConversion::ToTokenBehaviour(Data().Behaviour); }
EResourceQualifier GIMaterial::Qualifier() const {
  return ThriftEnumConversion::ToEResourceQualifier(Data().ResourceQualifier);
}

}  // namespace Quib
