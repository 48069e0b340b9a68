// What most files of the client need. A change to one of these builds the whole client again, so only headers
// that seldom change belong here. Files still include what they use.
#include "precompiled/standard.h"
// The engine
#include "engine/core/Runtime.h"
#include "engine/files/Json.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/RichText.h"
#include "engine/widgets/ScrollView.h"
// The frame. No controls of PVUI: their names would hide the engine's classes of the same name.
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/View.h"
#include "app/gamebase/pvui/Style.h"
