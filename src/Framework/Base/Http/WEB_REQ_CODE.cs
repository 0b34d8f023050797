namespace Zuz.Base;

/// <summary>Why a download ended. Socket failures are told by their own, positive numbers.</summary>
public enum WEB_REQ_CODE
{
    Success = 0,
    NotSupportChunk = -1,
    NotSupportGzip = -2,
    HeadError = -3,
    ConnectFailure = -4,
    SystemError = -5,
    TaskCanceled = -6,
    HttpError = -7,
    ThreadStop = -8,
    Exception = -9,
    NotSupportRedirection = -10,
}

public static class WEB_REQ_CODE_DESC
{
    private static readonly string[] Texts =
    [
        "不支持跳转", "异常", "线程中止", "HTTP返回了错误状态码", "任务取消", "系统错误",
        "连接失败", "头部数据解析失败", "不支持GZip模式", "不支持分块模式", "操作成功",
    ];

    /// <summary>The fixed text of a code, empty for any other number.</summary>
    public static string GetCodeDesc(int code) => code is >= -10 and <= 0 ? Texts[code + 10] : "";
}
