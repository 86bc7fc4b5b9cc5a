#pragma once

// Like engine/Precompiled.h, but for all files from `hotel` upwards. Changing one of these headers recompiles them all.
#include "core/GameEventSystem.h"
#include "core/SavedRecord.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/Precompiled.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "hotel/GameSession.h"
#include "ui/LocalizedText.h"
#include "ui/PopupBase.h"
#include "ui/UIController.h"
