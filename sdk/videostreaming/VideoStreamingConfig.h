#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "sdk/core/ConfigAsset.h"

namespace Kestrix::VideoStreaming {

// How the video player looks. A control without a template is made of what the engine has.
struct VideoStreamingConfig : ConfigAsset<VideoStreamingConfig> {
  Engine::Ref<Engine::SceneObject> VideoStreamingObject;  // a raw image and a video player
  Engine::Ref<Engine::SceneObject> PlayButton, PauseButton, MuteButton, Fullscreen, InvisibleButton, CurrentTotalTime,
      SliderText, SeekerSlider, LoadingSpinner;
  Engine::Ref<Engine::Texture> VideoTexture;  // what the video is drawn into

  Engine::Ref<Engine::Sprite> PlayIconSprite, ReplayIconSprite, PauseIconSprite, SeekHandleSprite,
      SeekerBackgroundSprite, LoadingSpinnerSprite;
  // On: while it is muted.
  Engine::Ref<Engine::Sprite> MuteOnIconSprite, MuteOffIconSprite, MuteOnIconHoverSprite, MuteOnIconPressedSprite,
      MuteOffIconHoverSprite, MuteOffIconPressedSprite;
  Engine::Ref<Engine::Sprite> FullScreenOnSprite, FullScreenOffSprite, FullScreenOnHoverSprite,
      FullScreenOnPressedSprite, FullScreenOffHoverSprite, FullScreenOffPressedSprite;
  DESCRIBED(VideoStreamingConfig)
};

}  // namespace Kestrix::VideoStreaming
