/*
 * Finds a small picture for a name, and turns texts of shapes into painted ones. Names are
 * searched for the words of the motifs in the Catalogue, to which addCommonMotifs() hands the
 * table below; longer words go first, and motifFor() falls back on a choice by hash. On the other
 * path Drawing eats a text from the front, readShapes() collects the shapes, and draw() paints
 * them in the order of the text. The list of words is built once, at the first search, so motifs
 * need to be in the catalogue before that.
 */
#include "art/painter/Motifs.h"

#include <charconv>
#include <utility>

#include "art/Catalogue.h"

namespace pv::art {
namespace {

// clang-format off
constexpr Motif motifs[] = {
    // Weapons and clothes
    {"sword 剑 jian weapon 武器", "item skill",
     "@45 steel M32 2 L36 9 35.2 44 28.8 44 28 9 Z; -60white M32 5 L32 43 30 43 30 10 Z; bronze M20 43 Q32 40 44 43 L42 49 "
     "Q32 45.5 22 49 Z; wood R29.6 48 4.8 10 1; -bronze R29.6 51 4.8 1.2 0; -bronze R29.6 54 4.8 1.2 0; bronze O32 60 3.6 3.4"},
    {"blade 刀 dao saber cut 斩 劈", "skill",
     "@40 steel M27 4 Q39 12 38.5 44 L29.5 44 Q31 22 27 4 Z; -60white M28.5 8 Q33 22 31.5 43 L30.4 43 Q32 22 28.5 8 Z; "
     "bronze O34 46 8 3; red R31 48 5.6 11 1; -gold S1.2:31 51 36.6 53; -gold S1.2:31 55 36.6 57; bronze O34 60.5 3.6 2.6"},
    {"staff 棍 gun 杖 stick 棒", "skill",
     "@42 wood R29.6 2 4.8 60 2; bronze R28.8 4 6.4 9 1.5; bronze R28.8 51 6.4 9 1.5; -gold S1.4:29 8 35 8; -gold S1.4:29 56 35 56; "
     "red R29 29 6 7 1"},
    {"spear 枪 qiang 矛", "skill",
     "@42 wood R30.4 16 3.2 46 1; steel M32 0 Q39 9 34 18 L30 18 Q25 9 32 0 Z; red M27 17 L37 17 Q40 26 36 31 L34 25 32 32 30 25 28 31 Q24 26 27 17 Z"},
    {"bow 弓 gong arrow_shot 箭", "skill",
     "@-20 -60white S0.9 0.9:44 6 44 58; wood S2 4.5 5 4.5 2:44 5 24 14 20 32 24 50 44 59; wood S1.8:14 32 52 32; steel M58 32 L49 27.5 51 32 49 36.5 Z; red M8 28 L17 30.5 17 33.5 8 36 11 32 Z"},
    {"fan 扇 shan", "item skill",
     "paper M32 56 L5 28 Q14 9 32 8 Q50 9 59 28 Z; -straw S0.8:32 56 13 18; -straw S0.8:32 56 22 11; -straw S0.8:32 56 32 8; -straw S0.8:32 56 42 11; "
     "-straw S0.8:32 56 51 18; -ink S0.4 2 1:14 26 24 20 34 25; -red O43 22 3 3; wood M32 58 L20 41 Q32 34 44 41 Z; gold O32 54 2.6 2.6"},
    {"robe 衣 yi 袍 cloth clothes fashion equip equipment 装备 服 armor 甲 铠 body", "item",
     "blue M22 10 L42 10 58 26 51 36 46 32 48 58 16 58 18 32 13 36 6 26 Z; white M25 9 L39 9 34 24 30 24 Z; -60white M24 10 L32 28 29 32 21 14 Z; -60white M40 10 L32 28 35 32 43 14 Z; "
     "red R17.5 35 29 6 1; -gold S1:17.6 41 46.6 41; gold O32 38 2.6 2.6"},
    {"hat 帽 mao 笠 helmet 头盔 冠", "item",
     "straw M32 12 Q45 28 60 42 Q32 52 4 42 Q19 28 32 12 Z; -wood S0.8:32 12 14 43; -wood S0.8:32 12 26 46; -wood S0.8:32 12 38 46; -wood S0.8:32 12 50 43; "
     "-wood S0.7:19 28 45 28; -wood S0.7:12 36 52 36; red O32 12 3 3; red S1.6 1.2:20 46 24 56 30 59"},
    {"shoes 鞋 靴 xie boots boot foot_point 步 行", "item skill",
     "ink M22 8 L38 8 38 34 Q54 36 57 50 L57 55 20 55 Q18 40 22 26 Z; white R19 53 39 5 2; red R21 8 18 7 2; -gold S1.2:22 15 38 15; -60white S1 0.5:40 36 33 44 24 46"},
    {"belt 腰带 带 yaodai", "item",
     "red M4 26 Q32 38 60 26 L60 40 Q32 52 4 40 Z; -gold S1:5 29 32 40.5 59 29; -gold S1:5 37 32 48.5 59 37; jade R23 30 18 18 4; -60white S1.4 0.6:27 34 36 33; gold O32 39 4 4"},
    {"bracer 护腕 腕 手 glove 手套 护手", "item",
     "@24 bronze M16 8 Q32 16 48 8 L43 56 Q32 50 21 56 Z; -gold S1.4:18 14 32 21 46 14; -gold S1.4:21 50 32 44.6 43 50; red S3:19 25 32 31 45 25; red S3:20.6 40 32 45 43.4 40; gold O32 35 6.4 7.4; jade O32 35 4 5; -60white S1.2 .5:30.4 33 32.6 31.6"},
    {"necklace 项链 链 挂 amulet 佩", "item",
     "-ink S3.4:12 8 16 28 32 40 48 28 52 8; -gold S2:12 8 16 28 32 40 48 28 52 8; jade M32 36 Q43 44 40 54 Q32 63 24 54 Q21 44 32 36 Z; -60white S1.6 .6:27 50 29 44 32 41"},
    {"ring 戒 指 jiezhi", "item",
     "gold O32 40 18 18 O~32 40 12 12; bronze M24 18 L40 18 38 26 26 26 Z; jade M32 4 L42 12 38 20 26 20 22 12 Z; -60white M25 12 L32 6 32 12 Z"},
    {"jade 玉 璧 yu pendant 翡", "item",
     "-red S1.8:32 2 32 18; red M28 54 L36 54 38 64 26 64 Z; jade O32 36 20 20 O~32 36 6.5 6.5; -60white S2.4 .6:17 32 22 23 31 19; -green S1 .6:24 48 34 50 44 44"},
    // Stones and riches
    {"gem 石 stone_gem 宝石 diamond 砂 钻 晶 crystal comGem", "item",
     "red M20 10 L44 10 58 26 32 58 6 26 Z; -pink M20 10 L27 26 6 26 Z; -orange M27 26 L32 10 38 26 Z; -60white M21 11 L31 10.5 27 25 Z; -red M27 26 L37 26 32 56 Z; -ink S0.5:6 26 58 26"},
    {"bluegem 碧 波石 蓝", "",
     "water M32 4 L50 16 50 44 32 60 14 44 14 16 Z; -60white M32 5 L32 20 22 24 15 17 Z; -blue M32 20 L42 24 42 40 32 46 22 40 22 24 Z; -water M32 22 L40 26 32 30 24 26 Z; -60white S1 .4:24 26 24 38"},
    {"coin 钱 铜 tongqian money coins gold_coin 币 收获", "item",
     "bronze O38 38 20 20; gold O28 28 21 21; -bronze O28 28 17.5 17.5; gold O28 28 16 16; ink R22.5 22.5 11 11 1; -bronze S1.6:28 13 28 18; -bronze S1.6:28 38 28 43; -bronze S1.6:13 28 18 28; -bronze S1.6:38 28 43 28"},
    {"ingot yuanbao 元宝 锭 gold recharge 充值 buy pay invest investment", "item",
     "gold M4 26 Q8 22 14 28 Q18 14 32 14 Q46 14 50 28 Q56 22 60 26 Q58 48 44 52 L20 52 Q6 48 4 26 Z; glow O32 27 15 8.5; -60white S2 .6:20 24 26 20 34 19; -60white S1.6 .6:10 34 14 44"},
    {"silver 银 bindyb bind", "",
     "silver M4 26 Q8 22 14 28 Q18 14 32 14 Q46 14 50 28 Q56 22 60 26 Q58 48 44 52 L20 52 Q6 48 4 26 Z; white O32 27 15 8.5; -steel S2 .6:20 24 26 20 34 19"},
    {"iron 铁 矿 ore 熟铁 矿石 metal", "item",
     "iron M10 36 L22 18 50 22 58 38 46 52 16 52 Z; -steel M22 18 L50 22 40 32 14 32 Z; iron M20 22 L30 8 46 12 50 24 36 30 Z; -steel M30 8 L46 12 38 18 27 14 Z"},
    {"stone 岩 块 rock 碎 硬", "body",
     "stone M8 44 L16 22 32 12 48 18 58 38 50 54 18 56 Z; -60white M16 22 L32 12 40 24 22 32 Z; -ink S1 .4:22 32 28 46 24 55; -ink S1 .3:40 24 50 40"},
    // Medicine, food and drink
    {"gourd 葫芦 药 potion 丹药 hulu medicine", "item",
     "clay O32 43 17 16; clay O32 21 10 10; -clay R25 24 14 10 3; red S3.4:22 30 32 32 42 30; wood R29.5 5 5 8 1.5; leaf M34 8 Q44 2 50 8 Q42 14 34 8 Z; -60white S3 1:20 44 22 36 27 32; red S2 1:36 32 42 40 40 46"},
    {"bottle 瓶 水瓶 回春 露", "item",
     "jade M26 16 L38 16 38 24 Q52 32 49 48 Q46 58 32 58 Q18 58 15 48 Q12 32 26 24 Z; red O32 12 7 5; paper R23 36 18 13 1.5; -red S1.8:27 42.5 37 42.5; -red S1.8:32 38 32 47; -60white S2 .6:20 46 20 36 26 29"},
    {"pill 丹 丸 dan 无名", "item",
     "wood M6 34 Q8 56 32 56 Q56 56 58 34 Z; red O22 28 10 10; red O42 28 10 10; orange O32 22 11 11; -60white S2.4 1:26 18 31 15; -60white S1.8 .6:17 24 21 21; -60white S1.8 .6:38 24 41 21; bronze R4 33 56 6 3"},
    {"tea 茶 cha cup 杯 drink", "item",
     "white O32 57 22 4.6; white M10 26 L54 26 Q53 46 40 53 L24 53 Q11 46 10 26 Z; white M14 24 Q16 12 32 11 Q48 12 50 24 Z; white O32 9.4 4.6 3; -blue S1.4 .6:18 36 24 42 32 38 40 44 46 37; -blue O26 18 2 1.6; -blue O38 18 2 1.6; jade R9 23.4 46 3.4 1.6"},
    {"wine 酒 jiu jar 坛", "item",
     "clay M18 22 L46 22 Q60 34 52 52 Q48 59 32 59 Q16 59 12 52 Q4 34 18 22 Z; red M15 14 Q32 6 49 14 L47 24 17 24 Z; straw S2.4:17 22 32 24 47 22; paper M32 28 L46 41 32 54 18 41 Z; -ink S2:27 38 37 38; -ink S2:32 33 32 48; -ink S1.6:28 45 36 45"},
    {"bun 包 点心 snack food meal bigmeal 饭 粮 feast bigMeal 食 乔百味", "item",
     "wood R6 44 52 14 3; -straw S1.2:7 51 57 51; bread M10 44 Q10 24 26 24 Q40 26 38 44 Z; bread M28 45 Q28 18 44 18 Q58 22 56 45 Z; -clay S1 .4:44 20 44 30; -clay S1 .4:44 20 36 28; -clay S1 .4:44 20 51 28; -60white S1.4 2.4 .4:22 18 18 12 24 5; -60white S1.4 2.4 .4:42 12 38 7 44 1"},
    {"sugar 糖 霜 salt 粉 powder", "item",
     "paper M12 28 Q32 40 52 28 L56 52 Q32 64 8 52 Z; white M14 30 Q18 10 32 8 Q46 10 50 30 Q32 40 14 30 Z; -blue S1 .4:24 20 28 18; -blue S1 .4:34 26 39 25; -blue S1 .4:32 14 35 15; -straw S1 .4:16 46 32 52 48 46"},
    {"fruit 桃 peach 果 李 苹", "item",
     "pink M32 20 Q50 8 57 28 Q60 48 32 60 Q4 48 7 28 Q14 8 32 20 Z; -red S1.6 .6:32 20 28 34 31 48; wood S2.4 1.6:32 20 33 10 38 5; leaf M34 12 Q46 4 56 12 Q46 20 34 12 Z; -60white S3 1:14 32 17 24 22 20"},
    // Papers
    {"scroll 卷 juan 残卷 诏 picture 画 轴 decree", "item",
     "paper R14 14 36 36 1; -ink S.6 2 .6:20 24 30 22 44 25; -ink S.6 2 .6:20 32 32 30 44 33; -ink S.6 2 .6:20 40 28 39 36 40; -red R38 38 7 7 1; wood R8 8 48 8 4; red R5 9 5 6 2; red R54 9 5 6 2; wood R8 48 48 8 4; red R5 49 5 6 2; red R54 49 5 6 2"},
    {"book 书 shu 秘籍 manual 谱 经 册 illustrate study learn learned 学 功法 cultivate xiuwei 传", "item",
     "@-8 paper R14 12 42 46 2; blue R10 8 42 46 2; -60white S1:17 9 17 53; -60white S1:11 16 17 16; -60white S1:11 26 17 26; -60white S1:11 36 17 36; -60white S1:11 46 17 46; paper R25 13 11 26 1; -ink S2 1.4:30.5 17 30.5 23; -ink S2 1.4:28 25 33 26; -ink S2 1.4:30.5 29 30.5 35"},
    {"map 图 tu minimap world 地图 path scene location 传送 telport", "item",
     "paper M6 14 L23 8 41 14 58 8 58 50 41 56 23 50 6 56 Z; -straw M23 8 L41 14 41 56 23 50 Z; -blue S2 3 2:8 44 20 36 34 42 56 30; -green M12 28 L18 16 24 28 Z; -red S2:42 20 50 28; -red S2:50 20 42 28; -ink S1.2:28 34 34 30; -ink S1.2:37 28 41 25"},
    {"letter 信 xin mail mailbox email 邮 信封", "item",
     "paper R6 14 52 38 2; -straw M7 15 L32 38 57 15 Z; -wood S1.2:7 15 32 38 57 15; -wood S.9:7 51 25 32; -wood S.9:57 51 39 32; red O32 36 7 7; -orange S1.4:29 36 35 36; -orange S1.4:32 33 32 39"},
    {"talk 聊 chat message word 喊 speak private_chat 话 speech say npctalk reply", "ui",
     "paper M10 10 L54 10 Q60 10 60 18 L60 38 Q60 46 52 46 L30 46 16 58 18 46 12 46 Q4 46 4 38 L4 18 Q4 10 10 10 Z; -ink O19 28 3.4 3.4; -ink O32 28 3.4 3.4; -ink O45 28 3.4 3.4"},
    {"token 令 ling 牌 信物 title chenghao 称号 pass passport", "item",
     "red S2:32 2 32 12; bronze M20 10 L44 10 50 18 48 50 32 60 16 50 14 18 Z; ink M22 16 L42 16 45 21 43 46 32 53 21 46 19 21 Z; gold S3 2:32 22 32 46; gold S3 2:25 27 39 27; gold S2.4 2:26 36 38 36"},
    // Bags, boxes, vessels
    {"bag 袋 布包 粗布 bao backpack pack 囊 pouch 背包", "item",
     "clay M16 26 Q32 20 48 26 Q62 44 54 56 Q32 64 10 56 Q2 44 16 26 Z; straw M20 8 Q26 14 32 8 Q38 14 44 8 L47 24 17 24 Z; red S4:16 25 32 27 48 25; red S2.4 1.6:38 27 44 36 41 44; -wood R22 38 14 13 2; -straw S1:23 40 35 49; -straw S1:35 40 23 49"},
    {"chest 箱 baoxiang 宝箱 treasure box gift_box 5104 warehouse depot 仓库", "item body",
     "wood R7 28 50 28 3; wood M7 30 Q7 10 24 10 L40 10 Q57 10 57 30 Z; bronze R5 27 54 6 2; bronze R13 10 6 46 1; bronze R45 10 6 46 1; gold R26 24 12 14 2; ink O32 30 2 2; -ink R31 30 2 5 0"},
    {"gift 礼 li 福袋 present welfare award reward 福利 奖 getreward", "item",
     "red R10 28 44 30 2; red R6 18 52 12 2; gold R28 18 8 40 0; -gold R10 40 44 4 0; gold M32 18 Q14 16 14 8 Q22 0 32 18 Z; gold M32 18 Q50 16 50 8 Q42 0 32 18 Z; -red M29 13 Q20 12 19 8 Q24 6 29 13 Z; -red M35 13 Q44 12 45 8 Q40 6 35 13 Z"},
    {"redpacket 红包 red_money red_pocket hongbao pocket packet", "",
     "red R13 5 38 54 4; -flame M13 6 L51 6 51 18 Q32 32 13 18 Z; -orange S1:13 19 32 30 51 19; gold O32 28 8 8; ink R29.5 25.5 5 5 0"},
    {"basket 篓 篮 kuang 筐 鱼篓", "item",
     "straw S3:14 26 20 8 44 8 50 26; straw M8 24 L56 24 50 54 Q32 60 14 54 Z; -wood S1:10 34 54 34; -wood S1:12 43 52 43; -wood S1:21 25 23 56; -wood S1:32 25 32 57; -wood S1:43 25 41 56; wood R6 22 52 6 3"},
    {"pot 陶 片 shard 罐 缶 vase", "item",
     "clay M10 18 L30 8 36 20 50 16 56 38 40 56 30 48 16 54 Z; -bread M10 18 L30 8 36 20 18 28 Z; -ink S1.4:20 36 28 32 36 38 46 30; -ink S1.4:22 44 30 40 38 46"},
    {"cauldron 鼎 ding 炉 香 incense 祭 fete worship fate 拜", "ui body",
     "bronze M10 24 L54 24 Q54 46 42 48 L22 48 Q10 46 10 24 Z; bronze M16 46 L22 47 20 60 15 60 Z; bronze M48 46 L42 47 44 60 49 60 Z; bronze R7 20 50 6 2; bronze O9 16 5 6 O~9 16 2 3; bronze O55 16 5 6 O~55 16 2 3; -gold S2:22 34 28 32 32 36 36 32 42 34; -60white S1 3 .6:26 17 22 12 28 6; -60white S1 3 .6:36 17 33 10 39 3"},
    // Fishing and boats
    {"rod 竿 鱼竿 fishing 钓 fishing_img diaoyu", "item",
     "wood S4.4 3 1.4:6 58 28 34 56 6; -60white S.8:56 6 54 30 48 42; red O48 43 3.6 3.6; white M44.6 43 L51.4 43 Q51 47 48 47 Q45 47 44.6 43 Z; steel S1.6 1:48 47 48 54 43 54 43 50; bronze O17 46 5 5"},
    {"fish 鱼 yu 鲤 鲫 鳜 鲈 fish_img", "item",
     "orange M48 32 L62 18 Q57 32 62 46 Z; orange M26 18 Q36 6 44 12 L42 22 Z; orange M4 33 Q18 12 38 18 Q48 22 52 32 Q46 46 34 48 Q16 50 4 33 Z; -60white M6 34 Q20 48 36 45 Q26 41 20 36 Z; -red S1.2 .6:22 22 26 32 22 42; ink O14 30 2.4 2.6; -60white O13.4 29.2 .8 .8; -red S1 .5:32 26 35 30 32 34; -red S1 .5:40 26 43 31 40 36"},
    {"bait 饵 虫 worm 蚯", "item",
     "wood M8 36 L56 36 50 58 14 58 Z; -ink O32 37 22 5; pink S6 5 3:16 38 20 22 30 26 34 14 42 16; pink S5 4 3:34 40 44 30 50 34 54 26; wood R6 34 52 5 2; -red S1:20 25 24 27; -red S1:31 20 35 21"},
    {"boat 船 chuan 筏 raft ferry 橹 渡 ship 舟", "item body",
     "bamboo S3 3:18 4 18 42; paper M20 6 Q42 12 46 36 L20 38 Z; -straw S1:20 17 38 18; -straw S1:20 27 44 28; wood M4 40 Q32 48 60 38 L54 54 Q32 60 12 54 Z; -straw S1.2:8 46 32 51 57 44; -water S2 3 1:2 60 18 57 34 61 62 57"},
    // Plants
    {"flower 花 hua rose 蔷 莲 lotus flowers 牡丹", "item body",
     "leaf M30 46 Q14 44 8 56 Q22 62 32 50 Z; leaf M34 46 Q50 44 56 56 Q42 62 32 50 Z; pink M32 40 Q8 44 6 22 Q20 18 32 34 Z; pink M32 40 Q56 44 58 22 Q44 18 32 34 Z; pink M32 44 Q14 30 20 8 Q32 14 32 30 Z; pink M32 44 Q50 30 44 8 Q32 14 32 30 Z; pink M32 46 Q20 30 32 6 Q44 30 32 46 Z; -60white S1.4 .4:28 34 31 16"},
    {"plum 梅 mei blossom 杏 樱", "",
     "wood S5 3 1.6:6 60 22 44 30 26 50 8; wood S3 1.4:24 40 40 38 54 44; pink O20 22 5 5; pink O28 18 5 5; pink O30 26 5 5; pink O22 30 5 5; pink O16 27 4 4; gold O23.5 24.5 3 3; pink O46 32 5 5; pink O53 36 5 5; pink O51 44 5 5; pink O43 42 5 5; gold O48 38.5 3 3; pink O50 10 4 4; red O40 18 3.4 3.4"},
    {"herb 草 cao 药草 grass 苗 seed 甜根", "item body",
     "leaf M32 52 Q8 50 6 24 Q26 24 32 52 Z; leaf M32 52 Q56 50 58 24 Q38 24 32 52 Z; leaf M32 54 Q18 28 32 4 Q46 28 32 54 Z; -60white S1 .4:32 48 32 16; -60white S.9 .4:28 44 14 30; -60white S.9 .4:36 44 50 30; red S3.6:24 53 32 55 40 53; clay S3 1:32 54 30 62"},
    {"reed 苇 芦 苇叶 wei 稻 麦 straw_bundle", "item body",
     "leaf S2 1.2:30 62 26 36 16 14; leaf S2 1.2:32 62 34 34 32 8; leaf S2 1.2:34 62 42 38 50 18; straw M12 2 Q22 10 19 24 Q10 18 12 2 Z; straw M32 0 Q38 12 33 22 Q27 12 32 0 Z; straw M54 6 Q56 18 47 26 Q44 16 54 6 Z; leaf M30 54 Q14 44 8 46 Q18 56 30 60 Z; leaf M34 54 Q50 44 56 46 Q46 56 34 60 Z; red S4:24 52 32 54 40 52"},
    {"bamboo 竹 zhu manor_garden", "item body",
     "bamboo R16 2 8 19 2; bamboo R16 21 8 20 2; bamboo R16 41 8 22 2; bamboo R36 10 7 18 2; bamboo R36 28 7 18 2; bamboo R36 46 7 17 2; leaf M24 18 Q40 8 52 12 Q40 22 24 18 Z; leaf M24 20 Q34 24 42 34 Q28 32 24 20 Z; leaf M43 30 Q54 22 62 28 Q54 36 43 30 Z; leaf M16 36 Q6 30 2 38 Q8 44 16 36 Z"},
    {"tree 树 shu_mu pine 松 guild_tree 木 wood 林", "item body",
     "wood M28 30 L36 30 38 60 26 60 Z; wood S2.4 1.6:32 42 22 34; leaf O18 28 14 10; leaf O46 28 14 10; leaf O32 15 15 12; leaf O32 30 14 9; -leaf O32 22 10 10; -60white S1.4 .4:22 12 30 6; -60white S1.4 .4:9 24 16 20; -60white S1.4 .4:38 22 46 20"},
    {"leaf 叶 ye", "",
     "leaf M8 56 Q4 16 58 6 Q56 56 8 56 Z; -60white S1.6 .6:10 56 28 34 50 14; -60white S1 .4:24 40 22 26; -60white S1 .4:34 28 32 18; -60white S1 .4:28 36 42 38"},
    // Music, light, household
    {"bell 铃 钟 ling_dang 铜铃 notice 铃铛 clock_bell remind", "item",
     "red S3:32 2 32 12; bronze M32 10 Q46 12 47 30 Q48 42 54 48 L10 48 Q16 42 17 30 Q18 12 32 10 Z; bronze R8 46 48 6 3; -gold S1.2:17 30 47 30; -gold S1.2:16 36 48 36; gold O32 55 5 5; -60white S2.4 .8:22 30 24 20 29 15"},
    {"lantern 灯 deng 笼 灯笼 festival 夜灯 light", "item body",
     "-red S1.6:32 0 32 8; bronze R24 7 16 5 1.5; red M22 12 L42 12 Q58 20 58 31 Q58 42 42 50 L22 50 Q6 42 6 31 Q6 20 22 12 Z; -flame M28 12 L36 12 Q42 31 36 50 L28 50 Q22 31 28 12 Z; -orange S1:20 13 14 31 20 49; -orange S1:44 13 50 31 44 49; bronze R24 49 16 5 1.5; gold S2:28 54 28 63; gold S2:32 54 32 64; gold S2:36 54 36 63"},
    {"candle 烛 zhu_huo 蜡 赤烛", "",
     "red R23 28 18 26 2; -orange M23 30 Q28 38 31 31 Q34 42 38 30 L41 30 41 28 23 28 Z; -ink S1:32 28 32 23; flame M32 2 Q44 16 38 23 Q32 28 26 23 Q21 15 32 2 Z; -60white O32 19 2.4 4; bronze R14 53 36 7 3"},
    {"drum 鼓 gu war 战鼓 rhythm", "item body",
     "wood M8 20 L56 20 Q62 34 54 50 L10 50 Q2 34 8 20 Z; red M8 22 L56 22 Q61 34 54 48 L10 48 Q3 34 8 22 Z; paper O32 20 25 9; -red O32 20 7 3; -gold O12 34 2 2; -gold O22 38 2 2; -gold O32 39 2 2; -gold O42 38 2 2; -gold O52 34 2 2; wood S2.6:38 14 58 4; wood O38 14 3 3"},
    {"zither 琴 qin 弦 music 乐 岑素弦 sound 音 voice_music", "item",
     "@-28 wood M4 24 Q32 18 60 24 L58 42 Q32 46 6 42 Z; -60white S.7:8 27 57 27; -60white S.7:8 31 57 31; -60white S.7:8 35 57 35; -60white S.7:8 39 57 39; bronze R12 23 3 19 1; gold O24 25 1.2 1.2; gold O32 24 1.2 1.2; gold O40 24 1.2 1.2"},
    {"flute 笛 箫 di xiao", "",
     "@-38 bamboo R2 28 60 8 3; -ink O16 32 2 2; -ink O28 32 1.8 1.8; -ink O36 32 1.8 1.8; -ink O44 32 1.8 1.8; red R50 27 4 10 1; red S2 1:52 37 54 48 50 56"},
    {"horn 号 喇叭 trumpet laba 传音 speaker broadcast union shout hint", "item",
     "gold M8 26 L22 24 48 8 Q58 32 48 56 L22 40 8 38 Z; gold O49 32 7 24; -bronze O49 32 4 18; red S3:22 24 22 40; red S2 1.4:24 41 26 54 20 62; bronze R3 27 7 10 2"},
    {"microphone 录 语音 voice mic 麦 input_voice VOICE", "ui",
     "steel S3:14 30 16 44 32 50 48 44 50 30; steel R30 49 4 10 0; steel R20 57 24 5 2; jade R22 4 20 36 10; -60white S1.4:25 14 39 14; -60white S1.4:25 20 39 20; -60white S1.4:25 26 39 26"},
    {"hammer 锤 chui forge 锻 打造 anvil repair 修 强化 refine 雷三斗", "ui",
     "@38 wood R29.5 22 5.4 40 2; iron R14 6 34 18 3; bronze R26 5 12 20 1; -60white S1.6 .6:16 9 24 9"},
    {"pickaxe 锄 镐 hoe mine 段青锄 采", "item",
     "@40 wood R29.8 10 4.8 52 2; iron M4 22 Q32 -2 60 22 Q46 13 32 14 Q18 13 4 22 Z; bronze R27 7 10 10 2"},
    {"sickle 镰 gather 采集 hand_art 生活 craft", "ui",
     "wood S6 5:18 60 26 38; steel M22 38 Q10 10 44 4 Q58 6 60 20 Q48 10 38 16 Q26 24 30 38 Z; bronze R20 35 13 5 1"},
    {"umbrella 伞 san", "item",
     "wood R30.6 14 3 42 1; wood S3:32 55 36 60 40 56; red M32 6 Q54 10 61 34 Q53 30 46 34 Q39 29 32 34 Q25 29 18 34 Q11 30 3 34 Q10 10 32 6 Z; -orange S1:32 8 18 33; -orange S1:32 8 46 33; -orange S1:32 8 32 33; gold O32 6 2.6 2.6"},
    {"mirror 镜 jing_zi 易容 face change_face changeface", "item",
     "bronze O32 26 22 22; water O32 26 17 17; -60white S3 1:21 24 25 16 33 13; bronze R28 46 8 16 2; red O32 49 5 3"},
    {"brush 笔 bi write rename 改名 name_edit 书法 notify", "ui",
     "@40 bamboo R29 2 6 38 2; red R28.5 36 7 6 1; ink M28 42 L36 42 Q40 50 32 63 Q24 50 28 42 Z; -60white S1 .4:30 44 29.5 52"},
    {"chess 棋 阵 formation method 阵法 zhen go buzhen 石阵", "item",
     "wood M6 24 L58 24 62 54 2 54 Z; -ink S.8:8 31 57 31; -ink S.8:6 39 59 39; -ink S.8:4 47 61 47; -ink S.8:21 24 17 54; -ink S.8:32 24 32 54; -ink S.8:43 24 47 54; ink O21 30 6 4.6; white O33 38 6.4 5; ink O47 46 7 5.4; white O45 30 6 4.6"},
    {"saddle 鞍 mount horse 马 坐骑 ride ride1 zuoqi 骑", "ui body head",
     "wood M18 62 Q20 44 14 36 L8 40 Q2 36 6 28 L22 14 22 4 Q30 6 32 12 Q54 18 56 62 Z; ink M30 12 Q56 12 60 50 Q54 40 50 38 Q48 26 30 12 Z; red S2.4:10 24 20 30 18 40; red S2:20 30 34 24; ink O22 21 2 2.2; -60white O21.4 20.4 .7 .7; gold O20 30 2.4 2.4"},
    // Nature and forces
    {"mountain 山 shan 坡 hill 岩门 scene_hill sceneChoose copy instance 副本 towers", "skill ui body",
     "water M2 50 L20 18 30 34 40 8 62 50 Z; -60white M40 8 L48 24 42 22 38 28 33 22 Z; -60white M20 18 L25 27 20 26 15 28 Z; jade M4 58 Q10 44 24 48 Q40 38 60 58 Z; -60white S1.6 4 1.6:2 44 20 42 36 46"},
    {"wave 浪 水 lang water 波 海 beach 潮 汀 湖 溪 clean wash 洗", "skill",
     "water M2 56 Q2 18 30 10 Q52 6 58 24 Q48 16 40 22 Q32 30 44 38 Q54 44 62 40 L62 58 Z; -60white S4 2.6 1:6 44 12 24 30 13 48 14; -60white S2.4 1:14 52 18 36 30 28; -60white O52 12 2.6 2.6; -60white O59 16 1.8 1.8; -blue S2 1:26 54 34 46 46 50 60 48"},
    {"cloud 云 yun 雾 mist 烟", "skill",
     "white M12 50 Q2 48 4 38 Q6 28 18 30 Q20 14 34 14 Q48 14 48 28 Q62 28 61 40 Q60 50 48 50 Z; -water S2.6 1:16 42 24 36 32 41 27 46; -water S2.6 1:34 30 42 26 47 33 41 38"},
    {"moon 月 yue night 夜", "skill",
     "glow M40 4 Q10 6 10 32 Q10 58 40 60 Q22 50 22 32 Q22 14 40 4 Z; white M44 16 L46 22 52 24 46 26 44 32 42 26 36 24 42 22 Z; white M52 38 L53.4 42 58 43.4 53.4 45 52 49 50.6 45 46 43.4 50.6 42 Z"},
    {"sun 日 阳 day daily 每日 sun_light seven_day sevenday 晨", "skill",
     "flame M32 0 L37 12 48 5 48 18 60 18 53 29 64 34 52 39 57 51 45 48 42 61 32 52 22 61 19 48 7 51 12 39 0 34 11 29 4 18 16 18 16 5 27 12 Z; glow O32 32 16 16; -60white S2.4 1:22 30 25 23 32 20"},
    {"star 星 xing starLight luck lucky 幸运 tip_star galaxy", "skill ui",
     "gold M32 3 L40.5 22.5 62 24.5 45.5 38.5 50.5 59.5 32 48 13.5 59.5 18.5 38.5 2 24.5 23.5 22.5 Z; -60white M32 8 L32 32 24 24 Z; -60white M32 32 L8 26 24 25 Z"},
    {"rocket 窜天猴 烟花 firework", "ui",
     "-60glow O30 54 14 10; wood M40 34 L43 35 31 63 28 62 Z; flame M24 42 Q32 50 26 62 Q12 58 24 42 Z; red M30 14 L46 20 36 46 20 40 Z; gold M32 13 L42 2 47 19 Z; gold M26 25 L42 31 40 36 24 30 Z; -60white M33 18 L36 19 28 40 25 39 Z"},
    {"flame 火 huo 炎 fire 焰 hot 热 burn 燃", "skill",
     "flame M34 2 Q38 16 50 24 Q62 40 48 54 Q40 62 28 61 Q8 58 8 40 Q8 28 18 18 Q18 28 25 30 Q24 12 34 2 Z; -glow M32 32 Q46 42 38 54 Q32 60 26 56 Q18 48 26 42 Q31 40 32 32 Z; -60white O31 52 4 4.6"},
    {"thunder 雷 lei 电 lightning 闪", "skill",
     "glow M38 2 L12 36 28 36 20 62 54 24 36 24 Z; -60white M36 6 L17 34 24 34 Z"},
    {"wind 风 feng 蓑 飞 fly 旋 speed 轻功 fast", "skill",
     "white S3 6 3:4 24 26 26 44 20 42 9 33 11; water S3 6 3:8 36 34 38 58 34 58 22 49 24; white S2 5 2:12 48 28 50 42 50 44 59 36 59"},
    {"ice 冰 bing 雪 冷 snow cold", "skill",
     "water S4:32 4 32 60; water S4:8 18 56 46; water S4:8 46 56 18; water S3:24 8 32 16 40 8; water S3:24 56 32 48 40 56; water S3:8 28 18 24 14 14; water S3:56 28 46 24 50 14; water S3:8 36 18 40 14 50; water S3:56 36 46 40 50 50; white O32 32 5 5"},
    {"water_drop 血 blood 滴 xue hp drop", "",
     "red M32 3 Q54 32 50 44 Q46 60 32 60 Q18 60 14 44 Q10 32 32 3 Z; -60white S3.4 1:20 44 22 34 27 26"},
    // Body and fight
    {"fist 拳 quan attack 攻 punch 打 磨拳 powerful power 力 strong combat_power zhanli", "skill",
     "skin M14 24 Q14 16 21 17 Q24 11 31 14 Q36 10 41 15 Q48 13 50 21 Q54 30 50 40 Q46 48 38 48 L22 48 Q12 44 14 24 Z; -clay S1.4 .8:24 17 24 28; -clay S1.4 .8:33 15 33 28; -clay S1.4 .8:42 16 42 28; skin M12 30 Q22 26 34 30 Q38 36 32 38 L18 38 Q10 38 12 30 Z; red R18 46 26 14 2; -gold S1.4:19 51 43 51"},
    {"palm 掌 zhang hand 手掌 collect_hand click yao 推", "skill",
     "skin M20 60 L20 46 Q8 34 5 26 Q9 20 14 26 L20 33 19 12 Q19 6 23 6 Q27 6 27 12 L28 26 30 6 Q31 1 35 2 Q38 3 37 8 L36 26 42 9 Q44 5 47 7 Q50 9 48 13 L44 29 52 19 Q56 17 57 21 Q56 40 46 50 L46 60 Z; -clay S1.2 .6:24 44 34 38 44 42; red R17 56 32 7 2"},
    {"calm 调息 息 meditate dazuo 打坐 坐 zazen 内功 qi 气 功 心 offlineHook offline_compensate hangup hook patrol sect", "skill",
     "blue M32 28 Q48 28 48 46 L60 52 Q60 60 46 60 L18 60 Q4 60 4 52 L16 46 Q16 28 32 28 Z; white M27 27 L37 27 32 42 Z; skin O32 17 10 11; ink M21 17 Q20 4 32 4 Q44 4 43 17 Q39 10 32 10 Q25 10 21 17 Z; ink O32 4 4 4; -clay S1.2:26 18 29 19; -clay S1.2:35 19 38 18; skin O32 52 7 4"},
    {"sink 沉 舟功 weight 千斤 重", "skill",
     "stone M12 8 L52 8 58 30 6 30 Z; stone R14 30 36 12 2; -60white S2 .6:16 12 26 11; water M2 44 Q12 38 22 44 Q32 50 42 44 Q52 38 62 44 L62 60 2 60 Z; -60white S2 1:4 50 14 46 24 51 36 54"},
    {"shield 盾 dun 护 defense defence 防 guard protect shield_pic 抗 save safe account_safe", "skill",
     "bronze M32 2 L58 10 Q60 42 32 62 Q4 42 6 10 Z; jade M32 9 L51 15 Q52 39 32 54 Q12 39 13 15 Z; -60white M32 9 L32 54 Q12 39 13 15 Z; gold O32 30 8 8; jade O32 30 4 4"},
    {"poison 毒 du 蛇 toxic", "skill",
     "green S9 7 5 2:20 54 44 52 46 38 22 34 20 20 34 14; green M30 10 Q44 4 52 14 Q50 22 38 22 Q30 20 30 10 Z; -glow O44 12 2 2; -red S1.4:51 16 60 18; -60white S1.2:24 52 40 50"},
    {"skull death 死 kill_boss 骷 die defeat 亡 killed", "",
     "white M32 5 Q56 6 56 28 Q56 38 48 42 L47 54 17 54 16 42 Q8 38 8 28 Q8 6 32 5 Z; ink O22 29 7 7; ink O42 29 7 7; ink M32 36 L36 43 28 43 Z; -ink S1.6:26 46 26 54; -ink S1.6:32 46 32 54; -ink S1.6:38 46 38 54"},
    {"eye 眼 yan look check see view watch 看", "ui",
     "white M2 32 Q18 10 32 10 Q46 10 62 32 Q46 54 32 54 Q18 54 2 32 Z; jade O32 32 15 15; ink O32 32 8 8; -60white O27 26 4 4"},
    {"heart 爱 love 情 marry marriage 婚 mood 友好 date 姻缘 heart_mask hero_img_love lover live life", "ui",
     "red M32 58 Q2 38 6 20 Q12 4 26 10 Q30 12 32 18 Q34 12 38 10 Q52 4 58 20 Q62 38 32 58 Z; -60white S4 1.4:13 26 15 18 21 14"},
    {"foot 足 脚印 track 轨 trace step 踏", "",
     "skin O26 46 10 14; skin O36 26 13 16; skin O22 10 4.6 5.4; skin O30 6 4.2 5; skin O38 6 4 4.6; skin O45 9 3.6 4.2; skin O51 14 3.2 3.8"},
    // Beasts
    {"wing 翅 翼 chi feather 羽 halo 光环 wings", "ui",
     "white M8 56 Q2 20 34 4 Q60 -2 62 8 Q52 10 56 14 Q58 22 48 22 Q52 30 42 32 Q44 40 34 40 Q34 48 24 48 Q18 58 8 56 Z; -water S1.6 .6:14 50 20 28 48 10; -water S1.4 .6:20 46 28 32 46 22; -water S1.4 .6:16 52 26 42 36 36"},
    {"pet 宠 獾 badger 兽 chongwu beast 灰獾 dog 狗 claw paw monster animal telepathy", "ui body head",
     "clay M10 8 Q22 8 24 20 L14 26 Q6 18 10 8 Z; clay M54 8 Q42 8 40 20 L50 26 Q58 18 54 8 Z; stone M32 12 Q54 12 56 34 Q54 58 32 60 Q10 58 8 34 Q10 12 32 12 Z; white M32 14 Q38 24 37 40 Q42 52 32 57 Q22 52 27 40 Q26 24 32 14 Z; ink O20 33 4 4.6; ink O44 33 4 4.6; -60white O19 31.6 1.4 1.4; -60white O43 31.6 1.4 1.4; ink O32 45 5 3.8; -ink S1.2 .8:32 48 28 53; -ink S1.2 .8:32 48 36 53"},
    {"crab 蟹 xie_zi 石甲蟹", "body",
     "clay S4 3:14 40 4 48 6 58; clay S4 3:50 40 60 48 58 58; clay S4 3:18 48 12 56 16 62; clay S4 3:46 48 52 56 48 62; red M14 14 Q2 10 4 26 Q12 30 18 24 L12 20 Z; red M50 14 Q62 10 60 26 Q52 30 46 24 L52 20 Z; red S5:11 26 18 36; red S5:53 26 46 36; red M32 20 Q54 20 54 38 Q50 54 32 54 Q14 54 10 38 Q10 20 32 20 Z; white O25 22 4 5; white O39 22 4 5; ink O25 22 2 2.6; ink O39 22 2 2.6; -orange S1.6 .8:22 44 32 48 42 44"},
    {"bat 蝠 回声蝠 fu", "body",
     "purple M32 24 Q44 6 62 12 Q56 22 58 36 Q50 32 46 40 Q40 36 32 46 Q24 36 18 40 Q14 32 6 36 Q8 22 2 12 Q20 6 32 24 Z; ink M24 26 L25 12 30 20 34 20 39 12 40 26 Q42 48 32 54 Q22 48 24 26 Z; -glow O28.6 28 2.2 2.2; -glow O35.4 28 2.2 2.2; -60white M30 33 L31.6 33 30.8 37 Z; -60white M32.6 33 L34.2 33 33.4 37 Z"},
    {"toad 蟾 蛙 铜钱蟾", "body",
     "gold M14 46 Q0 50 6 60 L26 60 Z; gold M50 46 Q64 50 58 60 L38 60 Z; gold M32 16 Q58 18 54 44 Q50 58 32 58 Q14 58 10 44 Q6 18 32 16 Z; gold O19 16 8 8; gold O45 16 8 8; ink O19 16 4 4.6; ink O45 16 4 4.6; -bronze S2 1.4:14 34 32 41 50 34; -bronze O24 50 3 2; -bronze O40 50 3 2; -bronze O32 26 3 2"},
    {"rhino 犀 牛 白石犀 bull ox 牛大膀", "body head",
     "stone M12 20 L6 8 Q16 8 20 16 Z; stone M52 20 L58 8 Q48 8 44 16 Z; stone M32 12 Q52 12 52 32 Q50 44 44 50 Q42 61 32 61 Q22 61 20 50 Q14 44 12 32 Q12 12 32 12 Z; white M32 50 Q25 36 32 18 Q39 36 32 50 Z; ink O20 32 3 3.4; ink O44 32 3 3.4; -ink O27 55 1.6 1.4; -ink O37 55 1.6 1.4"},
    {"egg 蛋 egg_shell spx_egg dan_egg", "item body",
     "bread M32 4 Q54 26 54 40 Q52 60 32 60 Q12 60 10 40 Q10 26 32 4 Z; -clay O24 30 3 3.6; -clay O40 38 4 4.6; -clay O28 48 3 2.6; -clay O42 24 2 2.4; -60white S3 1:17 38 20 28 26 18"},
    {"dragon 龙 boss long elite 精英 dec_boss crazy_boss monster_head king 将", "ui body head",
     "red M14 30 L2 18 Q14 16 20 22 Z; red M50 30 L62 18 Q50 16 44 22 Z; gold S4 2:24 16 20 6 10 2; gold S4 2:40 16 44 6 54 2; green M32 12 Q50 14 50 32 Q48 42 42 46 Q42 58 32 60 Q22 58 22 46 Q16 42 14 32 Q14 14 32 12 Z; glow M17 28 L28 32 Q24 38 18 35 Z; glow M47 28 L36 32 Q40 38 46 35 Z; ink O24 32.4 1.8 2; ink O40 32.4 1.8 2; -ink O28 50 1.6 2; -ink O36 50 1.6 2; gold S2 1:22 50 12 54 8 62; gold S2 1:42 50 52 54 56 62; gold M32 14 L36 24 32 28 28 24 Z"},
    // Houses, signs, everyday tools of the interface
    {"house 庄 家 manor 屋 lobby building building3 villa 房 estate 村 庄园 home instance_gate 门派", "ui body",
     "wood R12 32 40 26 1; paper R17 36 12 12 0; paper R35 36 12 12 0; -wood S1:23 36 23 48; -wood S1:17 42 29 42; -wood S1:41 36 41 48; -wood S1:35 42 47 42; red R28 40 8 18 0; ink M2 34 Q16 30 22 14 L42 14 Q48 30 62 34 L58 38 Q32 32 6 38 Z; -steel S1 .6:26 16 20 32; -steel S1 .6:32 16 32 31; -steel S1 .6:38 16 44 32; bronze R20 11 24 5 2; stone R8 56 48 5 1"},
    {"shop 店 mall 商 market 商城 stall limitBuy limit_buy shop_limit buy_shop mysteryshop 集市 promotion", "ui body",
     "wood R10 28 44 30 1; straw R10 40 44 5 0; red M8 10 L56 10 62 28 2 28 Z; white M17 10 L26 10 22.5 28 12 28 Z; white M37 10 L47 10 52 28 41.5 28 Z; red R12 26 10 6 2; white R22 26 10 6 2; red R32 26 10 6 2; white R42 26 10 6 2"},
    {"flag 旗 qi qizi guild banner 帮 guild_war war_flag 帮派 union_icon 会 siege 攻城 society league", "ui body",
     "wood R11 2 4.4 60 2; gold O13 3 4 4; red M15 8 Q30 2 42 8 Q52 12 60 7 L54 22 60 37 Q50 42 40 37 Q28 32 15 38 Z; gold O35 22 8 8; red R32 19 6 6 0"},
    {"trophy 冠军 rank billboard 榜 toplist achieve achievement 成就 achievechain 排行 winner", "ui",
     "gold O12 20 9 9 O~12 20 5 5; gold O52 20 9 9 O~52 20 5 5; gold M14 6 L50 6 Q50 36 36 40 L36 48 28 48 28 40 Q14 36 14 6 Z; -60white S3 1:20 12 21 24 26 32; red R18 48 28 10 2; -gold R26 51 12 3 0"},
    {"crown 王 wang vip king_crown president 尊", "ui",
     "gold M6 50 L2 18 18 32 32 8 46 32 62 18 58 50 Z; gold R6 48 52 9 2; red O32 52 3.4 3; jade O18 52 2.6 2.6; jade O46 52 2.6 2.6; red O32 8 4 4; red O3 18 3 3; red O61 18 3 3"},
    {"people 友 friend friends 人 firend social role_friend member team 队 组队 team_up recruit 门客 knight hero 伙伴", "ui",
     "blue M2 58 Q4 38 20 38 Q34 38 36 58 Z; skin O19 26 10 11; ink M8 25 Q8 13 19 13 Q30 13 30 25 Q25 19 19 20 Q13 19 8 25 Z; red M28 60 Q30 38 45 38 Q60 38 62 60 Z; skin O45 25 11 12; ink M33 25 Q32 10 45 10 Q58 10 57 25 Q52 17 45 18 Q38 17 33 25 Z; ink O45 9 4 4; -clay S1.2:40 27 43 27.6; -clay S1.2:47 27.6 50 27"},
    {"person role player 角色 character attribute 属性 info head own self juese actor assistant assist 助手", "ui",
     "red M8 62 Q10 42 32 42 Q54 42 56 62 Z; white M26 42 L38 42 32 56 Z; skin O32 26 14 16; ink M16 28 Q14 6 32 6 Q50 6 48 28 Q44 16 32 18 Q20 16 16 28 Z; ink O32 5 6 5; -gold S2:25 7 39 7; -ink S1.6:24 28 28 28; -ink S1.6:36 28 40 28; -red S1.4:30 36 34 36"},
    {"tutor 师 shi baishi 拜师 teacher 武馆 master", "ui",
     "stone M8 62 Q10 42 32 42 Q54 42 56 62 Z; white M24 42 L40 42 32 54 Z; skin O32 24 13 14; white M20 30 Q32 34 44 30 Q44 50 32 60 Q20 50 20 30 Z; -stone S1:32 38 32 54; white M18 24 Q16 7 32 7 Q48 7 46 24 Q42 14 32 14 Q22 14 18 24 Z; white O32 6 5 4; -ink S1.4:24 25 28 25.4; -ink S1.4:36 25.4 40 25"},
    {"quest 任务 task renwu target 目标 list menu record daily_target mission tianshu 天书", "ui",
     "wood R9 8 46 52 3; paper R14 14 36 42 1; bronze R22 3 20 10 3; -ink S2:26 24 44 24; -ink S2:26 34 44 34; -ink S2:26 44 44 44; -red S2.4 1.6:17 24 19 27 23 20; -red S2.4 1.6:17 34 19 37 23 30; -stone O20 44 2 2"},
    {"calendar 签到 活动 activity sign 日程 schedule login_reward act festival_day", "ui",
     "paper R7 12 50 46 4; red M7 26 L7 16 Q7 12 11 12 L53 12 Q57 12 57 16 L57 26 Z; steel R17 5 5 13 2; steel R42 5 5 13 2; gold M32 28 L36 37 46 38 38.5 44.5 41 54 32 49 23 54 25.5 44.5 18 38 28 37 Z"},
    {"gear 设置 set setting 齿轮 system 设定 option settings", "ui",
     "bronze M27 2 L37 2 39 11 46 14 54 9 60 17 54 25 55 32 62 38 58 47 49 47 44 53 45 61 35 62 31 55 25 54 17 59 9 52 13 44 9 38 1 35 2 25 11 23 15 16 12 8 21 4 26 10 Z O~32 32 9 9; ink O32 32 10 10 O~32 32 8 8; -60white S2 .8:14 30 19 20"},
    {"question 问 help wenhao tip 帮助 answer unknow unknown explain riddle 谜", "ui",
     "jade O32 32 27 27; -60white S3 1:12 32 16 20 27 12; paper S6 7 5:22 25 25 16 38 16 41 26 32 34 32 41; paper O32 50 4 4"},
    {"exclaim 叹 warning warn danger alert notice_mark 警", "ui",
     "orange M32 3 L62 56 Q62 60 58 60 L6 60 Q2 60 2 56 Z; ink M29 20 L35 20 34 42 30 42 Z; ink O32 50 3.4 3.4"},
    {"magnifier 查 search find findTreasure 寻 hunt_for_treasure 搜 寻宝 lookup", "ui",
     "wood S8 7:42 42 58 58; bronze O26 26 22 22 O~26 26 16 16; water O26 26 16.5 16.5; -60white S3 1:15 25 18 17 26 14"},
    {"lock 锁 suo suoding locked unopen notopen", "ui",
     "steel S5:18 32 18 12 32 6 46 12 46 32; bronze R10 28 44 32 4; -gold S1.4:12 34 52 34; ink O32 42 4.4 4.4; ink M30 42 L34 42 36 53 28 53 Z"},
    {"key 钥 yaoshi unlock 解锁 relieve", "ui",
     "@40 bronze O32 14 12 12 O~32 14 6 6; bronze R29.5 25 5 36 1; bronze R34 48 9 5 1; bronze R34 55 7 5 1"},
    {"hourglass 时 time 沙漏 timer wait limited cd 限时 cooling rest_time once", "ui",
     "water M14 8 L50 8 Q50 22 35 32 Q50 42 50 56 L14 56 Q14 42 29 32 Q14 22 14 8 Z; -straw M20 18 L44 18 Q40 26 32 30 Q24 26 20 18 Z; -straw M18 55 Q22 44 32 42 Q42 44 46 55 Z; -straw S1.2:32 30 32 44; wood R9 3 46 7 2; wood R9 54 46 7 2"},
    {"scales 秤 trade 交易 exchange 换 transform balance deal 兑 sell price", "ui",
     "wood R30 8 4 48 1; bronze R18 54 28 6 2; bronze S3.4:8 16 32 12 56 16; -gold S.9:10 16 3 36; -gold S.9:10 16 19 36; -gold S.9:54 16 45 36; -gold S.9:54 16 61 36; gold M1 36 L21 36 Q18 45 11 45 Q4 45 1 36 Z; gold M43 36 L63 36 Q60 45 53 45 Q46 45 43 36 Z; red O32 9 4 4"},
    {"wheel 轮 luckywheel 抽奖 draw lottery turn rotation 转盘 zhuan", "ui",
     "bronze O32 32 29 29; red O32 32 25 25; -paper M32 32 L32 7 49.7 14.3 Z; -paper M32 32 L57 32 49.7 49.7 Z; -paper M32 32 L32 57 14.3 49.7 Z; -paper M32 32 L7 32 14.3 14.3 Z; gold O32 32 8 8; gold M32 12 L37 27 27 27 Z"},
    {"crossed 战 fight 对决 pk enemy 比武 duel arena combat zhuzha challenge 过招 kill battle mode_btn_enemy vs 挑战 punish", "ui",
     "@45 steel M4 30 L12 27.5 46 28 46 36 12 36.5 4 34 Z; bronze R45 22 4.4 20 2; wood R49 29.4 11 5.4 1; steel M30 4 L27.5 12 28 46 36 46 36.5 12 34 4 Z; bronze R22 45 20 4.4 2; wood R29.4 49 5.4 11 1"},
    {"experience exp 经验 jingyan level lv 升级 levelup upgrade 修为 level_up grow 成长 up", "item",
     "jade M32 2 L58 28 44 28 44 40 20 40 20 28 6 28 Z; -60white M32 5 L32 28 10 27 Z; jade R20 43 24 7 2; jade R20 53 24 6 2"},
    {"recycle 回收 resolve decompose 分解 refresh reload sweep 扫荡 again reset inherit 继承", "ui",
     "jade S7:50 22 38 10 20 14 12 30; jade M4 26 L22 28 11 43 Z; jade S7:14 42 26 54 44 50 52 34; jade M60 38 L42 36 53 21 Z"},
    {"wifi signal network net 网络 wifi_wifi", "ui",
     "white S6:6 24 32 8 58 24; white S6:16 36 32 26 48 36; white O32 50 6.5 6.5"},
    {"battery 电量 charge", "ui",
     "steel R4 18 50 28 4; ink R8 22 42 20 2; green R10 24 28 16 1; steel R54 26 6 12 2"},
    {"taiji 太极 waiting", "ui",
     "white O32 32 26 26; -ink M32 6 Q42.8 6 50.4 13.6 Q58 21.2 58 32 Q58 42.8 50.4 50.4 Q42.8 58 32 58 Z; -ink O32 19 13 13; -white O32 45 13 13; -white O32 19 4 4; -ink O32 45 4 4"},
    {"return 返回", "ui", "paper M27 8 L6 26 27 44 Z; paper S8:24 26 42 27 51 40 43 52 28 54"},
    {"exit 退 quit logout leave 离开 btn_exit offline back_home", "ui",
     "wood R8 6 32 52 2; paper R13 11 22 42 1; jade M30 26 L44 26 44 16 62 32 44 48 44 38 30 38 Z"},
    {"door 门 entrance enter gate instance_door 入口 进入 welfare_entrance activity_to", "ui body",
     "stone M6 60 L6 26 Q8 4 32 4 Q56 4 58 26 L58 60 Z; red M14 60 L14 28 Q16 12 32 12 Q48 12 50 28 L50 60 Z; -ink S1.6:32 12 32 60; gold O27 38 3 3; gold O37 38 3 3; -gold O20 26 1.4 1.4; -gold O20 34 1.4 1.4; -gold O44 26 1.4 1.4; -gold O44 34 1.4 1.4"},
    {"more jia add plus 加 加号", "ui", "jade R26 6 12 52 3; jade R6 26 52 12 3; -jade R27 27 10 10 0"},
    {"minus jian_hao subtract 减 less", "ui", "jade R6 26 52 12 3"},
    {"tick right_mark gou done complete 完成 yes ok 勾 correct claimed", "ui", "jade S8 10 7:8 34 24 52 58 12"},
    {"refused", "", "red S7:12 12 52 52; red S7:52 12 12 52"},
    {"knot 同心结 jie relation 缘 karma karmas 结", "item",
     "red S2:32 0 32 12; red M32 10 L52 30 32 50 12 30 Z; -gold S1.4:22 20 42 40; -gold S1.4:27 15 47 35; -gold S1.4:17 25 37 45; -gold S1.4:42 20 22 40; -gold S1.4:37 15 17 35; -gold S1.4:47 25 27 45; gold O32 51 3 3; red S2.4:28 53 27 64; red S2.4:32 53 32 64; red S2.4:36 53 37 64"},
    {"carriage 车 flower_carriage 花车 马车 cart 拖", "item body",
     "wood R8 20 44 22 2; pink O16 16 7 6; pink O28 13 8 7; pink O41 16 7 6; leaf O22 20 5 3; leaf O36 20 5 3; -gold S1.2:10 28 50 28; wood S3:52 38 63 34; wood O20 48 12 12 O~20 48 8 8; wood O42 48 12 12 O~42 48 8 8; -straw S1.6:20 38 20 58; -straw S1.6:10 48 30 48; -straw S1.6:42 38 42 58; -straw S1.6:32 48 52 48; gold O20 48 3 3; gold O42 48 3 3"},
};
// clang-format on

/// Letters of a Latin word, so that "bag" is not found in "cabbage".
bool letter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

/// Where `word` stands in `name` as a word of its own; the last place counts, since names end with what they
/// mean.
std::size_t placeOf(std::string_view name, std::string_view word) {
  // The first byte decides for the whole word, so the word must not be empty; words() hands out no
  // empty ones. Chinese characters and digits are not letters here, and words that begin with them
  // are found anywhere, even inside a longer run.
  const bool latin = letter(word.front());
  // Goes from the last place to the first. At place 0 the search has to end by hand: `at - 1`
  // would wrap around to the largest number, rfind would start from the end again, and the loop
  // would never stop.
  for (std::size_t at = name.rfind(word); at != std::string_view::npos;
       at = at ? name.rfind(word, at - 1) : name.npos) {
    const std::size_t end = at + word.size();
    // A Latin word needs a non-letter or the edge of the name on both sides. In "cabbage" the word
    // "bag" is at 3 with a "b" before it, so it fails; in "gold_coin" the word "coin" counts,
    // since an underscore is no letter, and nor is a digit. The tests for the edges come first, so
    // that no character outside the name is read. Capitals are not folded: "Coin" does not match
    // "coin".
    if (!latin || ((!at || !letter(name[at - 1])) && (end == name.size() || !letter(name[end])))) return at;
  }
  return std::string_view::npos;
}

// Calls `each` with one word after the other, as views into `text` and not as copies. Whoever
// keeps them, as wordsByLength() does, needs the text behind them to live as long.
template <class Each>
void words(std::string_view text, Each each) {
  while (!text.empty()) {
    // Without a further space find() answers npos, and the minimum turns that into the rest of the
    // text, which is the last word.
    const std::size_t end = std::min(text.find(' '), text.size());
    // The length is 0 where the text begins with a space or has two in a row; no empty word is
    // passed on, since placeOf() reads the first character of a word unasked.
    if (end) each(text.substr(0, end));
    // Drops the word together with the space behind it. For "item skill" that is 5 characters,
    // which leaves "skill"; there the minimum holds the step to 5 instead of 6, as no space
    // follows, and the loop ends. Each round drops at least one character.
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

using Word = std::pair<std::string_view, const Motif*>;

/// The words of all motifs, the longest first.
std::vector<Word> wordsByLength() {
  std::vector<Word> all;
  // Each word is kept with a pointer to its motif, so the same word may stand in the list more
  // than once, for different motifs.
  for (const Motif* motif : Catalogue::get().motifs())
    words(motif->words, [&](std::string_view word) { all.emplace_back(word, motif); });
  // Lengths are in bytes, and in UTF-8 these Chinese characters take three each, so a word of two
  // of them goes before "pill". The sort has to be stable: among words of one length the order of
  // the catalogue remains, and that decides between motifs which share a word. The character 麦,
  // for one, belongs to the reed and to the microphone, and the reed stands earlier in the table.
  std::ranges::stable_sort(all, std::greater{}, [](const Word& word) { return word.first.size(); });
  return all;
}

/// The motif with the longest word that the text holds.
const Motif* longestIn(std::string_view text) {
  // Built at the first call and kept until the program ends, because sorting all words for every
  // name would be waste. A motif that joins the catalogue later is not in this list and can't be
  // found by its words. The list holds pointers and views, so the motifs must neither move nor
  // vanish.
  static const std::vector<Word> all = wordsByLength();
  // As the list runs from long to short, the first hit is the longest word. "gold_coin" holds
  // "gold", a word of the ingot, and "coin", but the whole "gold_coin" is a word of the coin motif
  // and is tried before either.
  const auto found =
      std::ranges::find_if(all, [text](const Word& word) { return placeOf(text, word.first) != text.npos; });
  // No hit gives null, and so does an empty text, in which no word has a place. The callers need
  // to check for it.
  return found == all.end() ? nullptr : found->second;
}

/// The motif that a name contains. What is said before the path counts most, then the name of the file, then
/// its folders.
const Motif* named(std::string_view name) {
  // The path begins behind the last space, the file behind the last slash. When there is no space
  // or slash, rfind() answers npos, and npos + 1 wraps to 0, the start of the name. The maximum
  // makes sure that a slash in the words before the path does not count as part of the path.
  const std::size_t path = name.rfind(' ') + 1, file = std::max(path, name.rfind('/') + 1);
  // Take "sword icons/bag/12.png": the parts are "sword ", "12.png" and "icons/bag/12.png", and
  // the first one gives the sword. Without "sword " the first part is empty, the second holds no
  // word, and the third gives the bag through its folder.
  for (const std::string_view part : {name.substr(0, path), name.substr(file), name.substr(path)}) {
    // The order of the parts outranks the length of the words: a short word in an earlier part
    // wins over a long one in a later part. Only within one part does the longest word win.
    if (const Motif* found = longestIn(part)) return found;
  }
  return nullptr;
}

}  // namespace

// Hands over the whole table at once. It has static storage, so pointers and views into it stay
// good for as long as the program runs.
void addCommonMotifs(Catalogue& catalogue) { catalogue.add(motifs); }

// Searches the name as a whole, as only yes or no is asked and the rank of the parts makes no
// difference. The answer agrees with named(): words hold no spaces, so each lies wholly before the
// path or within it, and the parts are cut at characters that are no letters.
bool namesMotif(std::string_view name) { return longestIn(name) != nullptr; }

// Gives the motif only if it can stand as a body, else null, and unlike motifFor() it never makes
// a choice by chance.
const Motif* bodyOf(std::string_view name) {
  const Motif* found = named(name);
  // Only the motif that named() settles on is asked for its group. "sword boat" gives null:
  // "sword" stands before the last space and is found first, its groups are "item skill", and the
  // boat, which has "body", is not tried any more.
  return found && found->group.find("body") != std::string_view::npos ? found : nullptr;
}

// Has an answer for every name, as a reference and never null: the motif that the name contains,
// or else one of a fitting group. That calls for a catalogue with at least one motif in each of
// the groups skill, item and ui, which the common motifs provide.
const Motif& motifFor(std::string_view name) {
  if (const Motif* found = named(name)) return *found;
  // A plain search for a run of characters, without the borders of words that placeOf() asks for.
  // So "kill" is also found within "skill", which the next line makes use of.
  const auto holds = [&](std::string_view word) { return name.find(word) != std::string_view::npos; };
  // The order matters where a name fits twice: "kill" and "buff" are asked before "Item", and
  // whatever has none of them counts as part of the interface. "skill_12" contains no word of the
  // common motifs, because the "s" before "kill" is a letter, and therefore gets some motif of the
  // group skill. "Item" is wanted with its capital.
  const std::string_view group = holds("kill") || holds("buff") ? "skill" : holds("Item") ? "item" : "ui";
  std::vector<const Motif*> fitting;
  for (const Motif* motif : Catalogue::get().motifs()) {
    // A motif may have several groups and then joins the choice for each. Those with an empty
    // group, such as the leaf or the flute, never get in here; they appear only when a name asks
    // for them by a word.
    if (motif->group.find(group) != std::string_view::npos) fitting.push_back(motif);
  }
  // The hash of the name makes the choice, so a name does not get a new picture at each call. The
  // rest of the division depends on how many motifs fit, though: adding or removing one in this
  // group can change the pictures of many unnamed things. With none fitting it would divide by
  // zero.
  return *fitting[hash(name) % fitting.size()];
}

// Whether the name holds at least one of the wanted words, which are parted by spaces. It follows
// the same rules for borders as the search for motifs but does not touch the catalogue, so the
// words can be any. An empty `wanted` gives false.
bool mentions(std::string_view name, std::string_view wanted) {
  bool found = false;
  // words() has no way to stop early, so the results are gathered with "or": for "gold_coin" and
  // "bag coin" the first word leaves false and the second makes it true.
  words(wanted, [&](std::string_view word) { found |= placeOf(name, word) != name.npos; });
  return found;
}

// Moves on to the next thing of the text and tells whether there is one. Afterwards the other
// methods eat `thing_` from the front and have to be called in the order in which the text is
// written: the marks with their numbers, the stuff, and then the outline.
bool Drawing::next() {
  // Skips the semicolon that the last call left standing, along with spaces. If nothing else
  // remains, the minimum empties the rest, so a semicolon at the end of a text makes no extra
  // thing.
  rest_.remove_prefix(std::min(rest_.find_first_not_of(" ;"), rest_.size()));
  // Up to the next semicolon, or to the end of the text if there is none. Bounding the thing here
  // keeps the later steps from reading into its neighbour.
  thing_ = rest_.substr(0, rest_.find(';'));
  rest_.remove_prefix(thing_.size());
  // The bar is read here and not by the caller, so it has to be the very first character of a
  // thing, before any "@", "-" or "=".
  both_ = mark("|") == '|';
  // False both at the end of the text and for a thing with nothing in it, which ends the loop of
  // readShapes().
  return !thing_.empty();
}

// Takes the first character off the thing if it is one of `marks` and answers it; otherwise it
// takes nothing and answers a space. Spaces are not skipped, so a mark has to stand right at the
// front, directly behind the mark or number before it.
char Drawing::mark(std::string_view marks) {
  // The test for emptiness must come first, since front() of an empty view is not allowed.
  if (thing_.empty() || marks.find(thing_.front()) == marks.npos) return ' ';
  // The exchange stores the shortened thing and hands back the old one, whose first character is
  // the mark.
  return std::exchange(thing_, thing_.substr(1)).front();
}

// Reads a number from the front and the spaces behind it; if there is none, the answer is
// `otherwise` and the text stays at the word that follows. That makes the number after a mark
// optional.
float Drawing::number(float otherwise) {
  // from_chars writes to `otherwise` only when it succeeds, so the same variable serves as default
  // and as result. It takes a minus sign but skips no spaces, so "@-20" works with the number
  // directly behind its mark.
  const auto read = std::from_chars(thing_.data(), thing_.data() + thing_.size(), otherwise);
  // On text that is no number the pointer is still at the start, and nothing is removed. Of
  // "60white" two characters go and "white" remains; of "red" none.
  thing_.remove_prefix(static_cast<std::size_t>(read.ptr - thing_.data()));
  // Needed for "@45 steel": the next call of mark() or stuff() expects its text right at the
  // front. The minimum covers a thing that ends here.
  thing_.remove_prefix(std::min(thing_.find_first_not_of(' '), thing_.size()));
  return otherwise;
}

// Takes the word for the stuff off the thing and gives it back with what it stands for. What is
// left in the thing is the outline.
OwnStuff Drawing::stuff(std::span<const OwnStuff> own) {
  const std::string_view word = thing_.substr(0, thing_.find(' '));
  // Takes away the word and the one space behind it, or just the word if it ends the thing. `word`
  // stays good, since only the start of `thing_` moves and the characters themselves do not.
  thing_.remove_prefix(std::min(word.size() + 1, thing_.size()));
  const auto known = std::ranges::find(own, word, &OwnStuff::first);
  // The caller's own stuffs go first, so a drawing can give a common name another meaning. The
  // `art::` is needed: within this class the plain name would mean this very method.
  return {word, known != own.end() ? known->second : art::stuff(word)};
}

// Turns a text into shapes, one for each thing between semicolons and in the same order. "@45
// steel M32 2 L36 9 ..." is a solid of steel turned by 45, and "-60white M32 5 ..." a wash of
// white at 0.6. The order of the calls in the loop is the grammar of these texts; swapping two of
// them would make existing drawings unreadable.
std::vector<Shape> readShapes(std::string_view shapes, std::span<const OwnStuff> own) {
  std::vector<Shape> all;
  // Stands outside the loop because a turn holds for all things that follow, until another "@"
  // sets a new one. So the single "@45" at the start of the sword turns blade, guard and grip
  // together, and "@0" would end it.
  float turn = 0;
  for (Drawing drawing(shapes); drawing.next();) {
    // number() takes the minus of "@-8" itself, so it can't be confused with the mark for a wash,
    // which is read next, after the space.
    if (drawing.mark("@") == '@') turn = drawing.number(0);
    // No mark comes back as a space, which the next line takes as a solid.
    const char mark = drawing.mark("-=");
    const auto manner = mark == '-' ? Shape::Wash : mark == '=' ? Shape::Marking : Shape::Solid;
    // Only a wash or a marking has a number, in percent: "-60white" gives 0.6, "-gold" falls back
    // on 0.9, and "=" without a number gives 1. For a solid nothing is read here, so a number
    // before its stuff would become part of the stuff's name.
    const float wash = manner == Shape::Solid ? 1 : drawing.number(manner == Shape::Wash ? 90 : 100) / 100;
    // Has to come before outline() is asked for, since that gets what remains once the stuff is
    // gone.
    const auto [word, made] = drawing.stuff(own);
    Path path = Path::read(drawing.outline());
    // Turns around the point 32, 32, the middle of the square of 64 on which the motifs are drawn.
    // Each shape turns around this one point and not around its own middle, so the parts of a
    // drawing keep their places towards each other.
    if (turn != 0) path = path.turned(turn, {32, 32});
    // The mirrored half lands at 100 - x, so a point at 20 gets its twin at 80: the axis is at 50,
    // for drawings on a width of 100. Scaling has to come before moving, or 20 would end at -120.
    // It works on a copy, so the first half stays as it is, and as the turn is already done, the
    // twin leans the other way. Both halves form one path and are painted as one shape.
    if (drawing.onBothSides()) path.add(Path(path).scaled(-1, 1).moved({100, 0}));
    all.push_back({word, std::move(path), made, manner, wash});
  }
  return all;
}

// Paints the shapes in the order of the text, so what comes later lies over what came before.
// Solids go through solid() with the given `line`; washes and markings are flat fills, for which
// `line` has no meaning.
void draw(Sheet& sheet, std::string_view shapes, std::span<const OwnStuff> own, float line) {
  // The outline of the latest solid, to which markings are cut. It points into the shapes of the
  // loop below, which live until the loop ends, so it must not be used after it.
  const Path* last = nullptr;
  for (const Shape& shape : readShapes(shapes, own)) {
    if (shape.manner == Shape::Solid) {
      // Remembers the path and paints it in one step. Washes and markings don't get here, so
      // several markings in a row all refer to the same solid.
      solid(sheet, *(last = &shape.path), shape.stuff, line);
      continue;
    }
    const Mask mask = sheet.mask(shape.path);
    // A marking that comes before any solid has nothing to be cut to and is filled whole; without
    // the test for `last` the next line would follow a null pointer.
    const bool marks = shape.manner == Shape::Marking && last;
    // A marking is kept within the last solid, so its outline may be drawn roughly past the edge.
    // A wash is not cut and can reach beyond, as a glow or a string does. Both take only the
    // middle tone of their stuff, at the strength that readShapes() worked out, such as 0.6 for
    // "-60white".
    sheet.fill(marks ? mask.within(sheet.mask(*last)) : mask, shape.stuff.middle, shape.wash);
  }
}

}  // namespace pv::art
