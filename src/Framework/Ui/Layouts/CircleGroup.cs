namespace Zuz.Script;

/// <summary>A wheel with things on it that always stand upright. It turns the one that is wanted to the front.</summary>
public class CircleGroup : Component
{
    private const int ClickSound = 300042;

    /// <summary>Degrees. The last steps of a turn are too small for a float: it would never arrive.</summary>
    private const float Close = 0.05f;

    /// <summary>Below the wheel, one for each thing.</summary>
    public List<Transform> posGroup = [];
    public List<SceneObject> objectList = [];

    /// <summary>Seconds.</summary>
    public float smoothTime = 0.2f;

    [NotStored]
    public int objectCount;

    /// <summary>Degrees from one to the next.</summary>
    [NotStored]
    public float rotaAngle;

    [NotStored]
    public int curIndex;

    // Where it last came to rest, where it goes, and where it is.
    [NotStored]
    public float globleAngle;

    [NotStored]
    public float nextAngle;

    [NotStored]
    public float tempAngle;

    private float currentVelocity;

    private bool IsTurning => MathF.Abs(nextAngle - tempAngle) > Close;

    public void GodAhead() => SetIndex(curIndex + 1 < objectList.Count ? curIndex + 1 : 0);

    public void GoBack() => SetIndex(curIndex > 0 ? curIndex - 1 : Math.Max(0, objectList.Count - 1));

    public int GetCurIndex() => curIndex;

    /// <summary>Turns the shorter way.</summary>
    public void SetIndex(int index)
    {
        OnSiteImmejiately();
        var wanted = rotaAngle * index;
        if (wanted > 180) wanted -= 360;
        nextAngle -= Half(Half(globleAngle) + wanted);
        curIndex = index;
        MusicController.PlayFxAudio(ClickSound, false, false);
    }

    /// <summary>Ends a turn at once.</summary>
    public void OnSiteImmejiately() => globleAngle = tempAngle = nextAngle;

    public void SetAngleMovement(float _angle)
    {
        Transform.LocalEuler = new(0, 0, _angle);
        for (var i = 0; i < Math.Min(objectList.Count, posGroup.Count); i++) objectList[i].Transform.Position = posGroup[i].Position;
    }

    protected override void OnStart()
    {
        objectCount = objectList.Count;
        rotaAngle = objectCount == 0 ? 0 : 360 / objectCount;
        // Scripts choose one before the wheel has been seen.
        if (curIndex != 0) nextAngle = -Half(rotaAngle * curIndex);
        OnSiteImmejiately();
        SetAngleMovement(tempAngle);
    }

    protected override void OnUpdate()
    {
        if (IsTurning) tempAngle = Maths.Follow(tempAngle, nextAngle, ref currentVelocity, smoothTime, Clock.UnscaledDelta);
        else globleAngle = tempAngle = nextAngle;
        SetAngleMovement(tempAngle);
    }

    /// <summary>The same direction, from -180 to 180 degrees.</summary>
    private static float Half(float angle)
    {
        angle %= 360;
        return angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle;
    }
}
