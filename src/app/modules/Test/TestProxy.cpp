/*
 * Sends the game server a quest query whose fields all keep their defaults.
 */
#include "app/modules/Test/TestProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/quest.h"

void TestProxy::questQuery() { PimNetEngine::sendProto(Protos::ClientQueryQuest{}); }
