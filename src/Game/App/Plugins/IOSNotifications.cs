using System.Text.Json.Nodes;

namespace Skelmoor.Plugins;

/// <summary>On a phone, reports the player's response to a notification. There are none on a desktop.</summary>
public sealed class IOSNotifications : IDisposable
{
    public sealed record IOSNotificationResponse(bool IsPush, string Id, JsonObject UserInfo)
    {
        public override string ToString() => $"IsPush:{IsPush} Id:{Id} UserInfo:{UserInfo}";
    }

    public void SetListener_userNotificationCenterDidReceiveNotificationResponse(Action<IOSNotificationResponse> listener) { }

    public void Dispose() { }
}
