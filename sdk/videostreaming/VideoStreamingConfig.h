#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "sdk/core/ConfigAsset.h"

namespace Kestrix::VideoStreaming {

// The appearance of the video player. A control without a template is built from the engine's own elements.
struct VideoStreamingConfig : ConfigAsset<VideoStreamingConfig> {
  Engine::Ref<Engine::SceneObject> VideoStreamingObject;  // a raw image and a video player
  Engine::Ref<Engine::SceneObject> PlayButton, PauseButton, MuteButton, Fullscreen, InvisibleButton, CurrentTotalTime,
      SliderText, SeekerSlider, LoadingSpinner;
  Engine::Ref<Engine::Texture> VideoTexture;  // the texture that shows the video

  Engine::Ref<Engine::Sprite> PlayIconSprite, ReplayIconSprite, PauseIconSprite, SeekHandleSprite,
      SeekerBackgroundSprite, LoadingSpinnerSprite;
  // "On" means that the video is muted.
  Engine::Ref<Engine::Sprite> MuteOnIconSprite, MuteOffIconSprite, MuteOnIconHoverSprite, MuteOnIconPressedSprite,
      MuteOffIconHoverSprite, MuteOffIconPressedSprite;
  Engine::Ref<Engine::Sprite> FullScreenOnSprite, FullScreenOffSprite, FullScreenOnHoverSprite,
      FullScreenOnPressedSprite, FullScreenOffHoverSprite, FullScreenOffPressedSprite;
  DESCRIBED(VideoStreamingConfig)
};

}  // namespace Kestrix::VideoStreaming
