/*
 * Holds plain data for an event's look, as three separate assets that share no state: references
 * to sounds, images and objects, and default values for the rest. Nothing here applies the data,
 * so that is up to whoever reads an asset.
 */
#pragma once

#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

// The look of the game during an event: of the home screen, the loading screen and the splash screen.
struct HomeScreenTakeoverAsset : Engine::DataAsset {
  Engine::Ref<Engine::AudioClip> Music;
  Engine::Ref<Engine::SceneObject> CameraVFX, BackgroundProps;
  // A path as text, unlike the references around it, so holding it doesn't hold the mesh.
  std::string BackgroundFBXPath =
      "Assets/home_screen/assets/background/meshes/default/background_home_screen_block.FBX";
  std::vector<Engine::Ref<Engine::Texture>> BackgroundTextures, TotemsTextures;
  bool ForestHasTrees = true, ForestHasDetails = true, TotemsHasGrass = true;
  DESCRIBED(HomeScreenTakeoverAsset)
};

struct LoadingTakeoverAsset : Engine::DataAsset {
  Engine::Ref<Engine::Material> Circle, CustomAnimation;
  Engine::Ref<Engine::Sprite> BackgroundDecoration;
  DESCRIBED(LoadingTakeoverAsset)
};

struct SplashTakeoverAsset : Engine::DataAsset {
  Engine::Ref<Engine::Sprite> Characters, BackgroundDecoration, Loading;
  Engine::Ref<Engine::Material> Circle;
  bool HasLogos = true;
  Engine::Ref<Engine::AnimatorController> AnimatorController;
  Engine::Ref<Engine::SceneObject> BombGroup;
  std::string BombFBXPath = "Assets/UI/Meshes/Splash/default.FBX";
  // In bytes this is 253, 212, 140 and fully opaque: 0.8313726 * 255 = 212.
  Engine::Color LoadingColor{0.9921569f, 0.8313726f, 0.5490196f, 1};
  float DownCurrenciesY = 0, TermsY = -480.48f;
  Engine::Ref<Engine::AudioClip> IntroMusic, LoopMusic;
  float IntroDelay = 0.6f;  // seconds
  DESCRIBED(SplashTakeoverAsset)
};

}  // namespace Quib
