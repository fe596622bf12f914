using System.Text.Json.Nodes;

namespace Skelmoor.Plugins;

/// <summary>Would tell when the player answers a notice of a phone's system. There are none here.</summary>
public sealed class IOSNotifications : IDisposable
{
    public sealed record IOSNotificationResponse(bool IsPush, string Id, JsonObject UserInfo)
    {
        public override string ToString() => $"IsPush:{IsPush} Id:{Id} UserInfo:{UserInfo}";
    }

    public void SetListener_userNotificationCenterDidReceiveNotificationResponse(Action<IOSNotificationResponse> listener) { }

    public void Dispose() { }
}
