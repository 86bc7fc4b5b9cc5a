
# Consider dependencies only in project.
set(CMAKE_DEPENDS_IN_PROJECT_ONLY OFF)

# The set of languages for which implicit dependencies are needed:
set(CMAKE_DEPENDS_LANGUAGES
  )

# The set of dependency files which are needed:
set(CMAKE_DEPENDS_DEPENDENCY_FILES
  "/work/main/src/ui/AnimationStateItemTracker.cpp" "CMakeFiles/ui.dir/src/ui/AnimationStateItemTracker.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/AnimationStateItemTracker.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/AnimationStateItemTracker.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/AnimationStateItemTracker.cpp.o.d"
  "/work/main/src/ui/AnimationTween.cpp" "CMakeFiles/ui.dir/src/ui/AnimationTween.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/AnimationTween.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/AnimationTween.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/AnimationTween.cpp.o.d"
  "/work/main/src/ui/Awning.cpp" "CMakeFiles/ui.dir/src/ui/Awning.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Awning.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/Awning.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Awning.cpp.o.d"
  "/work/main/src/ui/Brick.cpp" "CMakeFiles/ui.dir/src/ui/Brick.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Brick.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/Brick.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Brick.cpp.o.d"
  "/work/main/src/ui/ButtonScaleBehaviour.cpp" "CMakeFiles/ui.dir/src/ui/ButtonScaleBehaviour.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/ButtonScaleBehaviour.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/ButtonScaleBehaviour.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/ButtonScaleBehaviour.cpp.o.d"
  "/work/main/src/ui/DynamicElement.cpp" "CMakeFiles/ui.dir/src/ui/DynamicElement.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/DynamicElement.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/DynamicElement.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/DynamicElement.cpp.o.d"
  "/work/main/src/ui/DynamicElementsSequence.cpp" "CMakeFiles/ui.dir/src/ui/DynamicElementsSequence.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/DynamicElementsSequence.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/DynamicElementsSequence.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/DynamicElementsSequence.cpp.o.d"
  "/work/main/src/ui/Feedback.cpp" "CMakeFiles/ui.dir/src/ui/Feedback.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Feedback.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/Feedback.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Feedback.cpp.o.d"
  "/work/main/src/ui/Input2DListener.cpp" "CMakeFiles/ui.dir/src/ui/Input2DListener.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Input2DListener.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/Input2DListener.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Input2DListener.cpp.o.d"
  "/work/main/src/ui/LocalizedText.cpp" "CMakeFiles/ui.dir/src/ui/LocalizedText.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/LocalizedText.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/LocalizedText.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/LocalizedText.cpp.o.d"
  "/work/main/src/ui/MessagePopup.cpp" "CMakeFiles/ui.dir/src/ui/MessagePopup.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/MessagePopup.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/MessagePopup.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/MessagePopup.cpp.o.d"
  "/work/main/src/ui/OpensPopup.cpp" "CMakeFiles/ui.dir/src/ui/OpensPopup.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/OpensPopup.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/OpensPopup.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/OpensPopup.cpp.o.d"
  "/work/main/src/ui/Passing.cpp" "CMakeFiles/ui.dir/src/ui/Passing.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Passing.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/Passing.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Passing.cpp.o.d"
  "/work/main/src/ui/PopIn.cpp" "CMakeFiles/ui.dir/src/ui/PopIn.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/PopIn.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/PopIn.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/PopIn.cpp.o.d"
  "/work/main/src/ui/PopupBase.cpp" "CMakeFiles/ui.dir/src/ui/PopupBase.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/PopupBase.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/PopupBase.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/PopupBase.cpp.o.d"
  "/work/main/src/ui/PopupManager.cpp" "CMakeFiles/ui.dir/src/ui/PopupManager.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/PopupManager.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/PopupManager.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/PopupManager.cpp.o.d"
  "/work/main/src/ui/SafeAreaFitter.cpp" "CMakeFiles/ui.dir/src/ui/SafeAreaFitter.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SafeAreaFitter.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/SafeAreaFitter.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SafeAreaFitter.cpp.o.d"
  "/work/main/src/ui/ScreenManager.cpp" "CMakeFiles/ui.dir/src/ui/ScreenManager.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/ScreenManager.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/ScreenManager.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/ScreenManager.cpp.o.d"
  "/work/main/src/ui/SimpleButton.cpp" "CMakeFiles/ui.dir/src/ui/SimpleButton.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SimpleButton.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/SimpleButton.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SimpleButton.cpp.o.d"
  "/work/main/src/ui/SoundData.cpp" "CMakeFiles/ui.dir/src/ui/SoundData.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SoundData.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/SoundData.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SoundData.cpp.o.d"
  "/work/main/src/ui/SoundService.cpp" "CMakeFiles/ui.dir/src/ui/SoundService.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SoundService.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/SoundService.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SoundService.cpp.o.d"
  "/work/main/src/ui/SoundWrapper.cpp" "CMakeFiles/ui.dir/src/ui/SoundWrapper.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SoundWrapper.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/SoundWrapper.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SoundWrapper.cpp.o.d"
  "/work/main/src/ui/SwitchableButton.cpp" "CMakeFiles/ui.dir/src/ui/SwitchableButton.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SwitchableButton.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/SwitchableButton.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/SwitchableButton.cpp.o.d"
  "/work/main/src/ui/Tabs.cpp" "CMakeFiles/ui.dir/src/ui/Tabs.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Tabs.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/Tabs.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/Tabs.cpp.o.d"
  "/work/main/src/ui/TextFormat.cpp" "CMakeFiles/ui.dir/src/ui/TextFormat.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/TextFormat.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/TextFormat.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/TextFormat.cpp.o.d"
  "/work/main/src/ui/TouchFinger.cpp" "CMakeFiles/ui.dir/src/ui/TouchFinger.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/TouchFinger.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/TouchFinger.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/TouchFinger.cpp.o.d"
  "/work/main/src/ui/UICircleTimer.cpp" "CMakeFiles/ui.dir/src/ui/UICircleTimer.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UICircleTimer.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/UICircleTimer.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UICircleTimer.cpp.o.d"
  "/work/main/src/ui/UIController.cpp" "CMakeFiles/ui.dir/src/ui/UIController.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UIController.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/UIController.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UIController.cpp.o.d"
  "/work/main/src/ui/UIEventTimer.cpp" "CMakeFiles/ui.dir/src/ui/UIEventTimer.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UIEventTimer.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/UIEventTimer.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UIEventTimer.cpp.o.d"
  "/work/main/src/ui/UW.cpp" "CMakeFiles/ui.dir/src/ui/UW.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UW.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/UW.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UW.cpp.o.d"
  "/work/main/src/ui/UiItemBase.cpp" "CMakeFiles/ui.dir/src/ui/UiItemBase.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UiItemBase.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/UiItemBase.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UiItemBase.cpp.o.d"
  "/work/main/src/ui/UiTypes.cpp" "CMakeFiles/ui.dir/src/ui/UiTypes.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UiTypes.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/UiTypes.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/UiTypes.cpp.o.d"
  "/work/main/src/ui/VfxService.cpp" "CMakeFiles/ui.dir/src/ui/VfxService.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/VfxService.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/VfxService.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/VfxService.cpp.o.d"
  "/work/main/src/ui/VibrationService.cpp" "CMakeFiles/ui.dir/src/ui/VibrationService.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/VibrationService.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/ui.dir/src/ui/VibrationService.cpp.o" "gcc" "CMakeFiles/ui.dir/src/ui/VibrationService.cpp.o.d"
  )

# Targets to which this target links.
set(CMAKE_TARGET_LINKED_INFO_FILES
  "/work/main/CMakeFiles/core.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/kit.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/engine.dir/DependInfo.cmake"
  )

# Fortran module output directory.
set(CMAKE_Fortran_TARGET_MODULE_DIR "")
