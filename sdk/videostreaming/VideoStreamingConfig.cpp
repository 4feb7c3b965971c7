#include "sdk/videostreaming/VideoStreamingConfig.h"

namespace Kestrix::VideoStreaming {

DESCRIBE(VideoStreamingConfig, Engine::DataAsset, VideoStreamingObject, PlayButton, PauseButton, MuteButton, Fullscreen,
         InvisibleButton, CurrentTotalTime, SliderText, SeekerSlider, LoadingSpinner, VideoTexture, PlayIconSprite,
         ReplayIconSprite, PauseIconSprite, SeekHandleSprite, SeekerBackgroundSprite, LoadingSpinnerSprite,
         MuteOnIconSprite, MuteOffIconSprite, MuteOnIconHoverSprite, MuteOnIconPressedSprite, MuteOffIconHoverSprite,
         MuteOffIconPressedSprite, FullScreenOnSprite, FullScreenOffSprite, FullScreenOnHoverSprite,
         FullScreenOnPressedSprite, FullScreenOffHoverSprite, FullScreenOffPressedSprite);

}  // namespace Kestrix::VideoStreaming
