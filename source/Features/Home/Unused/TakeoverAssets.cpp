/*
 * Lists the fields of the three takeover assets for DESCRIBE, with Engine::DataAsset as their
 * base; the lists mirror the header, so a field added there needs its entry here.
 */
#include "source/Features/Home/Unused/TakeoverAssets.h"

namespace Quib {

DESCRIBE(HomeScreenTakeoverAsset, Engine::DataAsset, Music, CameraVFX, BackgroundProps, BackgroundFBXPath,
         BackgroundTextures, TotemsTextures, ForestHasTrees, ForestHasDetails, TotemsHasGrass);
DESCRIBE(LoadingTakeoverAsset, Engine::DataAsset, Circle, CustomAnimation, BackgroundDecoration);
DESCRIBE(SplashTakeoverAsset, Engine::DataAsset, Characters, BackgroundDecoration, Loading, Circle, HasLogos,
         AnimatorController, BombGroup, BombFBXPath, LoadingColor, DownCurrenciesY, TermsY, IntroMusic, LoopMusic,
         IntroDelay);

}  // namespace Quib
