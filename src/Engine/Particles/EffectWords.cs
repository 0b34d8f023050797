/*
 * Holds the text table that EffectSystem hands to its StandIns, along with "effects/" and "shine";
 * Find asks that object for a path whenever an effect is played by name. Each line is one entry: a
 * name, a colon, then words parted by spaces, in English, in Chinese characters and in Chinese
 * spelt with Latin letters.
 */
namespace Engine;

/// <summary>Words for the ready effects, English and Chinese.</summary>
internal static class EffectWords
{
    /// <summary>
    /// The indentation of the closing quotes is cut from each line, so every entry begins with its
    /// name; a line indented less would not compile.
    /// </summary>
    public const string Lines = """
        confetti: confetti caidai ribbon rainbow win celebrate party 彩带
        fireworks: firework fireworks lihua yanhua 礼花 烟花
        smoke: smoke yan fog cloud 烟
        explosion: explosion explode explo boom bomb nuke blast tnt baozha baoza 爆炸
        muzzle: muzzle shoot shot gun qiangkou sheji 枪口 射击
        fire: fire burn flame ranshao torch 燃烧 火
        snow: snow winter 雪
        splash: splash water shuihua liquid ink blood xueji 水花 血
        stars: star stars score defen reward coin upgrade evolute 星 得分
        magic: magic magnet skill spell teleport mofa 魔法
        bubbles: bubble bubbles buble paopao qipao 泡泡
        pieces: crumbs debris suixie suipian shitou crack break broke shatter destroy glass stone wood brick 碎
        dust: dust land run sand drift turn chentu 尘
        hearts: heart love emotion aixin 心
        notes: music note 音符
        sleep: sleep dream shuijiao
        heal: heal health recover buff zhiliao 治疗
        freeze: freeze ice frozen bingdong 冰
        shock: electric lightning bolt thunder shandian 电
        hit: hit strike punch attack bump daji pengzhuang 打击 碰撞
        sparks: spark sparks gangjinbaozha metal bounce nos fantan huohua 火花 反弹
        wave: click tap touch dianji chupeng pulse 点击
        leaves: leaf tree bloom shuye 叶
        rain: rain storm xiayu 雨
        steam: steam chimney zhengqi 蒸汽
        jet: fountain penquan 喷泉
        shine: shine glow light twinkle danger connect lianjie 光
        burst: burst pop flash 闪
        """;
}
