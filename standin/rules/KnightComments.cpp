// What players write about the knights, and their likes.
#include "Rules.h"
#include "config/Knights.h"
#include "engine/core/Utf8.h"
#include "rules/Chat.h"
#include "schema/binary/knighterrant.h"

namespace standin {
namespace {

// Keeps a board of comments for a knight in the state of the world, shared by the roles in it.
// Requests to list, write or like are answered with the board built afresh for the asking role.
// Writing goes through addComment, which hands out the id that a later like refers to. A new world
// is filled with samples, and a deleted role is taken out of the sets of likers.
constexpr std::size_t MAX_CHARACTERS = 40, MAX_COMMENTS = 50;

// The number shown is shown.likeNum, not the size of likers: the samples start with likes that
// belong to no role.
struct Comment {
  CommCommentData shown;
  std::set<std::int64_t> likers;
  SAVED(Comment, shown, likers);
};

struct KnightComments {
  std::map<int, std::vector<Comment>> byKnight;  // the newest first
  // Ids run on across the knights, so the first comment gets 1, and 0 means that none was ever
  // written.
  std::uint32_t lastId = 0;
  SAVED(KnightComments, byKnight, lastId);
};

// The row is checked before the map is touched, so an unknown id leaves no empty board behind.
std::vector<Comment>& commentsOn(World& world, std::int64_t knightId) {
  const KnightRow* row = knighterrantconfig::find(knightId);
  require(row, "没有这位侠客");
  return world.state<KnightComments>().byKnight[row->id];
}

void addComment(World& world, std::int64_t knightId, CommCommentData comment) {
  auto& comments = commentsOn(world, knightId);
  comment.id = ++world.state<KnightComments>().lastId;
  comments.insert(comments.begin(), {.shown = std::move(comment)});
  // New comments go in at the front, so the last one is the oldest; a 51st pushes it out, along
  // with its likers.
  if (comments.size() > MAX_COMMENTS) comments.pop_back();
}

// Whether the role likes a comment is set on the copy that goes out, as the stored comment serves
// every reader.
ServerRspCommentData listFor(Role& role, std::int64_t knightId) {
  ServerRspCommentData list;
  for (const Comment& comment : commentsOn(role.world(), knightId))
    list.commentList.emplace_back(comment.shown).liked = comment.likers.contains(role.id());
  return list;
}

/// The writer is the role, whatever name the request has.
ServerRspCommentData write(Role& role, const ClientCommentKnightErrant& ask) {
  // Mended before it is measured, because the limit counts characters and not bytes.
  const std::string content = pv::mendUtf8(ask.content);
  require(!isBlank(content), listFor(role, ask.id), "评价不能为空");
  require(pv::utf8Chars(content).size() <= MAX_CHARACTERS, listFor(role, ask.id), "评价最多四十个字");
  addComment(role.world(), ask.id, {.name = role.name(), .dateTime = shortTime(), .content = content});
  return listFor(role, ask.id);
}

ServerRspCommentData like(Role& role, const ClientLikeComment& ask) {
  auto& comments = commentsOn(role.world(), ask.id);
  const auto comment =
      std::ranges::find(comments, ask.commentId, [](const Comment& each) { return each.shown.id; });
  require(comment != comments.end(), listFor(role, ask.id), "这条评价已经不在了");
  // A second like by the same role finds it in the set already and changes nothing.
  if (comment->likers.insert(role.id()).second) ++comment->shown.likeNum;
  return listFor(role, ask.id);
}

/// The like itself stays.
void forget(Role& role, const RoleDeleted&) {
  for (auto& [knightId, comments] : role.world().state<KnightComments>().byKnight)
    for (Comment& comment : comments) comment.likers.erase(role.id());
}

void writeSamples(World& world) {
  constexpr std::uint32_t SECONDS_A_DAY = 24 * 60 * 60;
  if (world.state<KnightComments>().lastId != 0) return;
  const struct {
    int knightId;
    const char *writer, *content;
    std::uint32_t likes;
  } samples[] = {{1011, "一苇", "两坛芦花酿就跟我走了，是个痛快人。", 46},
                 {1011, "桂花糕", "剑很快，话很少，付酒钱的时候最慢。", 31},
                 {1011, "不系舟", "放在后排，点水剑一刺就是一列。新手带着他，过白石坡不用喝药。", 18},
                 {1011, "小满", "和祁小铛同在队里，两个人都变强了。", 9},
                 {1011, "青团", "刚认识，请问他喜欢什么呀？", 2},
                 {1012, "山楂", "人还没到，铃铛先到了。", 27},
                 {1012, "三更灯", "出手最快，别让她站前排。", 12},
                 {1013, "烟波钓叟", "一根竹篙，拦得住半条河。", 22},
                 {1014, "打酱油", "打完架还管饭。", 53},
                 {1015, "云深处", "一曲未终，对面已经倒了。", 35},
                 {1016, "拾柴郎", "一顿吃三斗，一拳也值三斗。", 19},
                 {1017, "白露", "走夜路有她在，心里踏实。", 24},
                 {1018, "竹夫子", "别看他扛的是锄头。", 41},
                 {1019, "青团", "她敲了敲我的头盔，说里头是空的。我没敢问她指哪一个。", 38},
                 {1020, "烟波钓叟", "陪他单脚站了一个时辰。他换过腿，白鹭看见了，我没看见。", 47},
                 {1021, "不系舟", "约好中秋，他重阳才到。人一到，架就打完了。", 88},
                 {1021, "白露", "他没有迟到，是江湖来早了。", 64}};
  // With 17 samples the first is dated 17 days back and the last one day, so their dates agree
  // with the newest-first order that addComment gives.
  auto daysAgo = static_cast<std::uint32_t>(std::size(samples));
  for (const auto& [knightId, writer, content, likes] : samples) {
    const std::uint32_t written = shortTime() - SECONDS_A_DAY * daysAgo--;
    addComment(world, knightId, {.name = writer, .dateTime = written, .content = content, .likeNum = likes});
  }
}

}  // namespace

void addKnightCommentRules(GameServer& server) {
  server.on([](Role& role, const ClientReqCommentData& ask) { return listFor(role, ask.id); });
  server.on(write);
  server.on(like);
  server.onNewWorld(writeSamples);
  server.listen(forget);
}

}  // namespace standin
