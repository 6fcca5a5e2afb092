#include "engine/views/elements.h"

#include "engine/audio/audio_source.h"
#include "engine/motion/animator.h"
#include "engine/motion/figure.h"
#include "engine/motion/particles.h"
#include "engine/motion/timeline.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/intent.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/list_view.h"
#include "engine/ui/picture.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "engine/views/asset_value.h"
#include "engine/views/element.h"

// The words of view files: every element that the engine brings, with its attributes, events and parts. What each of
// them means stands at the member of that name.

namespace engine {

// Pictures and texts
ELEMENT(Graphic, Widget, SetColor, SetMaterial, SetTouchable)
ELEMENT(Picture, Graphic, SetSprite, SetMode, SetKeepAspect, SetBorderScale, SetFillCenter, SetFillAmount,
        SetFillMethod, SetFillOrigin, SetFillClockwise)
ELEMENT(Label, Graphic, SetText, SetKey, SetPlayerText, SetStyle, SetFont, SetFontSize, SetAlign, SetBold, SetItalic,
        SetWrap, SetOverflow, SetLineSpacing, SetMinFontSize, SetOutlineWidth, SetOutlineColor)
ELEMENT(TouchArea, Graphic)
ELEMENT(Intent, Component, SetMeant)

// Groups
ELEMENT(LayoutGroup, Widget, SetPadding, SetAlign)
ELEMENT(LineLayout, LayoutGroup, SetSpacing, SetStretch)
ELEMENT(Row, LineLayout)
ELEMENT(Column, LineLayout)
ELEMENT(Grid, LayoutGroup, SetCellSize, SetSpacing, SetColumns)
ELEMENT(LayoutElement, Widget, SetMinWidth, SetMinHeight, SetPreferredWidth, SetPreferredHeight, SetFlexibleWidth,
        SetFlexibleHeight, SetIgnoreLayout, SetLayoutPriority)

// Canvases
ELEMENT(Canvas, Widget, SetSortingOrder, SetOverrideSorting)
ELEMENT(CanvasGroup, Widget, SetAlpha, SetInteractable, SetTouchable)
ELEMENT(Mask, Widget, SetShape, SetShowGraphic)

// Controls
ELEMENT(Button, Widget, OnClick, OnClickAsync, OnHold, SetInteractable, visualRoot, onlyLeaves, mayCost, waitsForPause,
        normalLook, pressedLook, disabledLook)
ELEMENT(Toggle, Button, OnToggled, SetOn, onLook, offLook)
ELEMENT(Slider, Widget, OnChanged, SetMin, SetMax, SetWholeNumbers, SetValue, SetInteractable, fill, handle)
ELEMENT(ProgressBar, Widget, SetValue, fill)
ELEMENT(InputField, Widget, OnChanged, OnEndEdit, OnSelect, OnKeyboard, SetText, SetLimit, SetMultiLine,
        SetInteractable, label, placeholder)
ELEMENT(ScrollView, Widget, OnScrolled, SetVertical, SetHorizontal, SetCanDrag, content)
ELEMENT(ListView, ScrollView, OnCellClick, SetCell, SetSpacing, SetPadding, SetColumns, SetLookAhead)
ELEMENT(Dropdown, Widget, OnChanged, SetOptions, SetIndex, label, list, OnToggle, OnChoose)

// What moves and sounds
ELEMENT(Figure, Graphic, SetModel, SetClip, SetFit, SetMirrored, SetUnscaled, SetAnimated)
ELEMENT(Particles, Graphic, SetEffect, SetSprite, SetSpeed, SetUnscaled, SetPlayOnEnable)
ELEMENT(Animator, Component, SetController, SetSpeed, SetUnscaled, SetKeepState)
ELEMENT(Timeline, Component, SetScript, SetSpeed, SetUnscaled, SetLoop, SetPlayOnEnable, Play, Pause, Stop)
ELEMENT(AudioSource, Component, SetClipKey, SetVolume, SetLoop, SetGroup, SetPlayOnEnable)

void DescribeEngineElements() {}

}  // namespace engine
