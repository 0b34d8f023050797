/*
 * Holds a table, as plain text, that leads from words to the names of ready sounds. It is data
 * without any logic: whoever reads it has to split it into lines, names and words. Because it is a
 * constant, nothing is built or checked when it loads, so a slip in its form shows only where it
 * is read.
 */
namespace Engine;

/// <summary>Words for the ready sounds, English and Chinese.</summary>
internal static class SoundWords
{
    /// <summary>
    /// One sound a line: its name, a colon, then its words with a space between them. Names may
    /// hold spaces themselves, as "win long" does, so only the colon ends them. No word stands on
    /// two lines, which keeps its sound unambiguous; look through the others before adding one. A
    /// name's own parts need not lead to it: "win" belongs to "win short", and "car" to "motor
    /// loop", not to "car horn". The closing quotes set the indentation that is cut off, so each
    /// line begins with its name.
    /// </summary>
    public const string Lines = """
        cheer large: cheer hooray huanhu 欢呼
        applause: applause aplauds clap guzhang 掌声
        win long: victory success succeed cleared complete passed shengli 胜利
        win short: win won correct right finish arrived
        loss short: lose lost fail failed failure gameover shibai 失败
        click: click button btn tap default confirm dianji anniu 点击 按钮
        explosion: explosion explode explo boom bomb blast tnt baozha 爆炸
        reload: reload ammo huandan
        bounce: bounce fantan 反弹
        eat: eat food bite chidongxi 吃
        coin: coin coins money gold score reward jinbi defen 金币
        gem: gem diamond crystal zuanshi 宝石
        combo: combo multiplier lianji
        pin pull: pin pullpin
        snow crunch: snow snowball 雪
        stone break: brick rock stone shitou 石
        pot break: break destroy destory shatter
        hit hard: hit punch punches bump crash collide attack impact pengzhuang 碰撞
        wood break: wood broke crack mutou 木
        glass break: glass boli 玻璃
        ball kick: ball kick strike tiqiu
        gun: gun shoot shot shooting bullet pistol rifle sheji kaiqiang 射击 枪
        splash: splash waterfall water shuihua 水
        bubbles: bubble bubbles buble paopao 泡泡
        gulp: swallow drink
        land: land body stack luodi
        fall: fall falling fallin drop diaoluo
        step grass: step walk run foot
        hurt: hurt die dead death grunt pain 死
        effort: effort push jindong
        dog: dog bark gougou 狗
        cat: cat meow maomi 猫
        wolf: wolf howl langjiao
        pickaxe: pickaxe mining mine wakuang
        whoosh: whoosh woosh swoosh swing dagger
        sword: sword knife daojian
        ice crack: ice bingkuai 冰
        brakes: brake brakes jiansu
        motor loop: motor engine drive car
        gear loop: gear machine chilun
        magnet: magnet citie
        inflate: inflate grow
        snap: snap connect connected join zipper lianjie
        unlock: unlock lock openlock
        door: door gate
        purchase: purchase buy shop
        level start: start begin open kaishi
        count tick: tick time timer clock daojishi
        magic: magic skill evolute mofa
        power up: power upgrade buff shengji
        error: error wrong downgrade
        pencil loop: draw line huaxian
        rope stretch: rope shengzi
        car horn: horn laba
        boing: spring tanhuang
        pipe turn: turn valve
        knife pull: badao
        knife hit: charu
        trampoline: rebound trampoline tanqi
        crunch: cucumber carrot
        munch: hamburger burger
        lava loop: magma lava
        propeller loop: fly plane
        leaves: leaf
        warning: alert
        giggle: baby
        creak: kreak creak
        crowd loop: crowd
        """;
}
