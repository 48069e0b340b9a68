/*
 * Turns each mailbox action into a single protocol message passed to `sendProto`; no reply is
 * awaited and no state kept, so a return from these methods says nothing about the outcome.
 */
#include "app/modules/MailBox/MailBoxProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/mail.h"

using namespace Protos;
using PimNetEngine::sendProto;

void MailBoxProxy::openMailModule() { sendProto(ClientGetMailList{}); }
void MailBoxProxy::readSend(std::int64_t mailId) { sendProto(ClientReadMail{mailId}); }
void MailBoxProxy::deleteMail(std::int64_t mailId) { sendProto(ClientDeleteMail{mailId}); }
void MailBoxProxy::getAttachment(std::int64_t mailId) { sendProto(ClientGetMailFile{mailId}); }
void MailBoxProxy::getAllAttachment() { sendProto(ClientGetAllMailItem{}); }
