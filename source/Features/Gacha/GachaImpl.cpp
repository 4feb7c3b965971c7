#include "source/Features/Gacha/GachaImpl.h"

namespace Quib {

DESCRIBE(GachaImpl, void, Name, CharacterGameItemId, IsCharacterSpecialAnimation, IsRegional, ButtonImage, Gacha,
         Weight, TitleKey, DescriptionKey, ShortDescriptionKey);

}  // namespace Quib
