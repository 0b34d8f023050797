namespace RazoRadidEnter;

/// <summary>Counts to a number instead of showing it at once.</summary>
public sealed class AnimText : Text
{
    /// <summary>Smaller steps are not worth counting.</summary>
    private const int skipNumLimit = 3;

    private string headStr = "";
    private float animTime = 0.5f, curAnimTime;
    private long targetValue, curValue, lastValue;
    private bool skipAnim = true;

    public void SetHeadStr(string _headStr) => headStr = _headStr;

    public void SetAnimTime(float seconds) => animTime = seconds;

    /// <summary>The first one after it was hidden is there at once.</summary>
    public void SetTarget(long target)
    {
        lastValue = curValue;
        targetValue = target;
        curAnimTime = 0;
        if (skipAnim || Math.Abs(curValue - target) <= skipNumLimit) curValue = target;
        skipAnim = false;
        Show();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (curValue == targetValue) return;
        curAnimTime += World.Clock.Delta;
        curValue = ToolMgr.Instance.Lerp(lastValue, targetValue, curAnimTime / animTime);
        Show();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        skipAnim = true;
    }

    private void Show() => Content = headStr + ToolMgr.Instance.AcCoin(curValue);
}

/// <summary>The same for numbers of any size: each frame adds a twentieth of the target.</summary>
public sealed class BigNumAnimText : Text
{
    private const double showMoneyAddLerpRatio = 0.05, skipNumLimit = 3;

    private readonly BigNumber curValue = new(0);
    private string headStr = "";
    private BigNumber targetValue = new(0);
    private bool skipAnim = true;

    public void SetHeadStr(string _headStr) => headStr = _headStr;

    /// <summary>Later changes of this number are followed.</summary>
    public void SetTarget(BigNumber _targetValue)
    {
        targetValue = _targetValue;
        if (skipAnim || curValue.IsBiggerThan(targetValue) || new BigNumber(skipNumLimit).IsBiggerThan(targetValue - curValue)) curValue.SetNumber(targetValue);
        skipAnim = false;
        Texthandle();
    }

    public void Texthandle() => Content = headStr + curValue;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (curValue.ExactEquals(targetValue)) return;
        curValue.Add(targetValue * showMoneyAddLerpRatio);
        if (skipAnim || curValue.IsBiggerThan(targetValue)) curValue.SetNumber(targetValue);
        Texthandle();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        skipAnim = true;
    }
}
