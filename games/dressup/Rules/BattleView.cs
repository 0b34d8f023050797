/*
 * Hands Text_Tip to the base class as its tip, which LevelEnter shows and hides.
 */
namespace ZaziZideZad;

public sealed class BattleView : LevelSigns
{
    public SceneObject Text_Tip = null!;

    protected override SceneObject Tip => Text_Tip;
}
