using Quib;

namespace DiviveZeri.ZoraZav;

public enum EGradeType
{
    LittleFish,

    /// <summary>Adds.</summary>
    GradeJia,

    /// <summary>Multiplies.</summary>
    GradeChen,

    None,
}

/// <summary>Something to eat that is no fish, or only a tiny one.</summary>
public sealed class CEatFishGrade : QuibMono
{
    public EGradeType gradeType;
    public int gradeValue;

    /// <summary>It is on its way into a mouth.</summary>
    [NotStored] public bool isTaken;

    public void Dead()
    {
        if (Object != null) Object.Destroy();
    }

    protected override void OnStart()
    {
        if (GetBelow<BubbleAddItem>(true) is not { } sign) return;
        if (gradeType == EGradeType.GradeJia)
        {
            sign.type = AddItemType.Add;
            sign.Count = gradeValue * Root.Any<EatFishGameMgr>()!.LevelConfig.MG;
        }

        if (gradeType == EGradeType.GradeChen)
        {
            sign.type = AddItemType.Multiply;
            sign.Count = gradeValue;
        }
    }
}

public enum EPropsType
{
    Magnet,
}

/// <summary>Something that gives the player a skill for a moment.</summary>
public class CProps : QuibMono
{
    public EPropsType propsType;

    public void Dead() => Object.Destroy();
}

/// <summary>Pulls in all that the player can eat.</summary>
public sealed class CMagnet : CProps
{
    public float skillRange = 1;
}
