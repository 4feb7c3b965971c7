/*
 * Lists the fields of the hash entries and their asset.
 */
#include "source/Features/Tutorial/Unused/RequestHashInfoDataAsset.h"

namespace Quib {

DESCRIBE(RequestHashInfo, void, Hash, Description);
DESCRIBE(RequestHashInfoDataAsset, Engine::DataAsset, HashInfoList);

}  // namespace Quib
